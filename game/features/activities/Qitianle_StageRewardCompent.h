#pragma once
#include "engine/Names.h"

class PlunderDailyRewardItem;
class PlunderDailyRewardShowItem;
enum class PlunderRewardState;

// The points of a day of the seven-day event, on a bar with its presents.
class Qitianle_StageRewardCompent : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Show();  // those of the selected day

    Image* icon = nullptr;  // where points fly

private:
    void EventStageTagetChange();
    void EventScoreChange();
    void EventRecieveRewardClick(int32_t stage, PlunderRewardState state);

    VeliskSlider* dailyTaskStageProgress = nullptr;
    PlunderDailyRewardShowItem* dailyTaskRewardShowItem = nullptr;
    std::vector<PlunderDailyRewardItem*> dailyTaskRewardItemList;
};
