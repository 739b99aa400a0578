#include "game/net/PaidRequest.h"

#include "game/core/ComUtil.h"
#include "game/core/Currency.h"

void PaidRequest::Take(const CommonRewardData& price)
{
    if (price.rewardCount > 0) ComUtil::ChangeDirectModificationData(price.rewardID, -price.rewardCount);
}

void PaidRequest::GiveBack(const CommonRewardData& price)
{
    if (price.rewardCount > 0) Currency::GivePaid(price.rewardID, price.rewardCount);
}
