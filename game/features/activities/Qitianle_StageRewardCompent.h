#pragma once
#include "engine/Names.h"

class PlunderDailyRewardItem;
class PlunderDailyRewardShowItem;
enum class PlunderRewardState;

// The bar with a day's points in the seven-day event, and the presents that stand along it.
class Qitianle_StageRewardCompent : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Show();                                   // shows the selected day
    void RefreshedDailyRewardsUI(int32_t stages);  // shows so many presents as ready and the others as locked

    Image* icon = nullptr;  // new points fly to this icon

private:
    void EventStageTagetChange();
    void ShowPresent(size_t place, PlunderRewardState state);
    void EventRecieveRewardClick(int32_t stage, PlunderRewardState state);

    VeliskSlider* dailyTaskStageProgress = nullptr;
    PlunderDailyRewardShowItem* dailyTaskRewardShowItem = nullptr;
    std::vector<PlunderDailyRewardItem*> dailyTaskRewardItemList;
};
