#pragma once
#include "engine/Names.h"

enum class PlunderRewardState {
    lOCK,          // still ahead
    WAIT_RECEIVE,  // reached
    RECEIVE,       // taken
};

// A step on a bar of rewards, placed where it is reached: on the day's raids and on the week of newcomers.
class PlunderDailyRewardItem : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    // Place is where on the bar it stands, in its units.
    void Refresh(int32_t stage, PlunderRewardState state, int32_t needed, float place, std::string_view icon);
    Event<int32_t, PlunderRewardState> Event_RecieveRewardClick;

    Button* stageButton = nullptr;

private:
    Image* lightImage = nullptr;
    Image* itemImage = nullptr;
    Label* stageText = nullptr;
    int32_t stage = 0;
    PlunderRewardState state = PlunderRewardState::lOCK;
    Tween sequeue;
};
