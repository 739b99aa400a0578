#include "game/features/activities/CheckStageRewardItem.h"

#include "game/purse/ComUtil.h"

COMPONENT(CheckStageRewardItem)

void CheckStageRewardItem::SetData(const CommonRewardData& reward)
{
    itemImage->sprite = ComUtil::GetSprite(reward.rewardID);
    itemCount->SetText(Format("x{0}", reward.rewardCount));
}
