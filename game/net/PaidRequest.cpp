#include "game/net/PaidRequest.h"

#include "engine/core/Game.h"
#include "game/core/ComUtil.h"
#include "game/core/Currency.h"
#include "game/map/MapMgr.h"

namespace {

struct State {
    bool isGivingBack = false;
};
engine::PerGame<State> S;

}  // namespace

void PaidRequest::Take(const CommonRewardData& price)
{
    if (price.rewardCount > 0) ComUtil::ChangeDirectModificationData(price.rewardID, -price.rewardCount);
}

void PaidRequest::GiveBack(const CommonRewardData& price)
{
    if (price.rewardCount <= 0) return;
    S().isGivingBack = true;
    Currency::GivePaid(price.rewardID, price.rewardCount);
    S().isGivingBack = false;
    if (price.rewardID == DirectModificationDataID::Gem) MapMgr::RequestCostDiamondTotal();  // they are not spent
}

bool PaidRequest::IsGivingBack() { return S().isGivingBack; }
