#include "game/features/activities/Qitianle_StageRewardCompent.h"

#include "game/features/activities/QitianleModel.h"
#include "game/purse/PlunderDailyRewardItem.h"
#include "game/purse/PlunderDailyRewardShowItem.h"

FIELDS(Qitianle_StageRewardCompent, Component, icon, dailyTaskStageProgress, dailyTaskRewardShowItem,
       dailyTaskRewardItemList)

using Model = QitianleModel;

namespace {

constexpr float barLength = 324;

// The part of the bar that this number of points fills, from 0 to 1. The last present stands at the end of the bar.
float Progress(int32_t points)
{
    const auto& stages = Model::SelectedDay().stageRewards;
    int32_t all = stages.empty() ? 0 : stages.back().needActivePoint;
    return all > 0 ? std::min(float(points) / float(all), 1.f) : 0;
}

}  // namespace

void Qitianle_StageRewardCompent::Created()
{
    Model::Event_StageTagetChange().Add(this, &Qitianle_StageRewardCompent::EventStageTagetChange);
    for (PlunderDailyRewardItem* item : dailyTaskRewardItemList) {
        item->Event_RecieveRewardClick.Add(this, &Qitianle_StageRewardCompent::EventRecieveRewardClick);
    }
}

void Qitianle_StageRewardCompent::Show()
{
    EventStageTagetChange();
    dailyTaskStageProgress->SetValueWithOutAnimation(Progress(Model::SelectedDay().activePoint));
}

void Qitianle_StageRewardCompent::EventStageTagetChange()
{
    const QitianleUI_DailyItemData& day = Model::SelectedDay();
    for (size_t i = 0; i < dailyTaskRewardItemList.size(); i++) {
        dailyTaskRewardItemList[i]->node->SetActive(i < day.stageRewards.size());
        if (i >= day.stageRewards.size()) continue;
        ShowPresent(i, PlunderRewardState(day.RewardState(day.stageRewards[i])));  // both have the same three states
    }
}

void Qitianle_StageRewardCompent::RefreshedDailyRewardsUI(int32_t stages)
{
    const size_t count = std::min(dailyTaskRewardItemList.size(), Model::SelectedDay().stageRewards.size());
    for (size_t i = 0; i < count; i++) {
        ShowPresent(i, int32_t(i) < stages ? PlunderRewardState::WAIT_RECEIVE : PlunderRewardState::lOCK);
    }
}

void Qitianle_StageRewardCompent::ShowPresent(size_t place, PlunderRewardState state)
{
    const int32_t needed = Model::SelectedDay().stageRewards[place].needActivePoint;
    dailyTaskRewardItemList[place]->Refresh(int32_t(place) + 1, state, needed, Progress(needed) * barLength,
                                            Format("qitianle_stage_{0}", place + 1));
}

void Qitianle_StageRewardCompent::EventRecieveRewardClick(int32_t stage, PlunderRewardState state)
{
    if (state == PlunderRewardState::WAIT_RECEIVE) return Model::RecieveStageReward(stage);
    if (state != PlunderRewardState::lOCK) return;
    const QitianleStageReward& next = Model::SelectedDay().stageRewards[size_t(stage) - 1];
    dailyTaskRewardShowItem->Show(Progress(next.needActivePoint) * barLength,
                                  {engine::ToText(next.reward.rewardID), next.reward.rewardCount});
}
