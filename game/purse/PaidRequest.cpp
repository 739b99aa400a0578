#include "game/purse/PaidRequest.h"

#include "engine/core/Game.h"
#include "game/map/MapMgr.h"
#include "game/purse/ComUtil.h"
#include "game/purse/Currency.h"

namespace {

struct State {
    GemCause cause = GemCause::Played;
};
engine::PerGame<State> S;

// Sets the cause while listeners hear of the change, and resets it even if one of them throws.
struct CauseScope {
    explicit CauseScope(GemCause cause) { S().cause = cause; }
    ~CauseScope() { S().cause = GemCause::Played; }
};

}  // namespace

void PaidRequest::Take(const CommonRewardData& price) const
{
    CauseScope scope(cause);
    if (price.rewardCount > 0) ComUtil::ChangeDirectModificationData(price.rewardID, -price.rewardCount);
}

void PaidRequest::GiveBack(const CommonRewardData& price)
{
    if (price.rewardCount <= 0) return;
    CauseScope scope(GemCause::GivenBack);
    Currency::GiveBeyondCeiling(price.rewardID, price.rewardCount);
    // Reloads the total of spent gems, which no longer includes the refund.
    if (price.rewardID == DirectModificationDataID::Gem) MapMgr::RequestCostDiamondTotal();
}

GemCause PaidRequest::CauseOfChange() { return S().cause; }
