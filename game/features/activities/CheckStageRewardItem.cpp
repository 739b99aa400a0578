#include "game/features/activities/CheckStageRewardItem.h"

#include "game/purse/ComUtil.h"

FIELDS(CheckStageRewardItem, Component, canvas, itemImage, itemCount, whiteImage)

void CheckStageRewardItem::SetData(const CommonRewardData& reward)
{
    itemImage->sprite = ComUtil::GetSprite(reward.rewardID);
    itemCount->SetText(Format("x{0}", reward.rewardCount));
}
