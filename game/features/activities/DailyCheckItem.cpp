#include "game/features/activities/DailyCheckItem.h"

#include "game/features/activities/CheckActivityModel.h"
#include "game/purse/ComUtil.h"
#include "game/ui/CommonItemFrame.h"

COMPONENT(DailyCheckItem)

void DailyCheckItem::Created()
{
    itemButton->click.Add(this, [this] {
        if (data && !data->rewardList.empty()) Event_OnItemButtonClick.Raise(data->rewardList[0].rewardID);
    });
}

void DailyCheckItem::SetData(std::shared_ptr<const DailyCheckGameData> day)
{
    data = std::move(day);
    node->SetActive(data != nullptr);
    if (!data) return;
    CommonRewardData reward = data->rewardList.empty() ? CommonRewardData() : data->rewardList[0];
    itemFrame->RefreshUI(reward.rewardID, {.playAnimation = !data->isReceived});
    itemImage->sprite = ComUtil::GetSprite(reward.rewardID);
    itemCount->SetText(Format("x {0}", reward.rewardCount));

    canReceiveImage->SetActive(!data->isReceived && data->index == CheckActivityModel::CurrentCheckIndex());
    doubleBg->SetActive(!data->isReceived && data->isWeekendDay);
    receivedBG->SetActive(data->isReceived);
    receivedBG->SetScale(1);
    receivedIcon->node->SetActive(data->isReceived);
    receivedIcon->node->SetScale(1.5f);
}
