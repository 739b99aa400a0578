#include "game/features/activities/LotteryActivityPrize.h"

#include "game/map/widgets/MapObjectMsgUI.h"
#include "game/purse/CommonRewardData.h"
#include "game/purse/ComUtil.h"
#include "game/ui/CommonItemFrame.h"

FIELDS(LotteryActivityPrize, Component, animationIcon, frame, itemButton, itemIcon, itemCount, receivedMark)

void LotteryActivityPrize::Created()
{
    itemButton->click.Add(this, [this] { MapObjectMsgUI::Open(id); });
}

void LotteryActivityPrize::RefreshUI(const CommonRewardData& prize, bool isReceived)
{
    id = prize.rewardID;
    received = isReceived;
    animationIcon->SetActive(false);
    frame->RefreshUI(id, {.playAnimation = true});
    itemIcon->sprite = ComUtil::GetSprite(id);
    itemCount->SetText(Format("x {0}", prize.rewardCount));
    receivedMark->SetActive(received);
}

void LotteryActivityPrize::SetAnimationStatus(bool show) { frame->SetAnimationStatus(show && !received); }
