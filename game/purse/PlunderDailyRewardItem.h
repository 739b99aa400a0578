#pragma once
#include "engine/Names.h"

enum class PlunderRewardState {
    lOCK,          // the step is not reached yet
    WAIT_RECEIVE,  // the player can take the reward
    RECEIVE,       // the player has taken the reward
};

// A step on a progress bar with rewards. The day's raids and the first seven days of a new player have such a bar.
class PlunderDailyRewardItem : public Component {
public:
    void Created() override;

    // place: the position on the bar, in the bar's units.
    void Refresh(int32_t stage, PlunderRewardState state, int32_t needed, float place, std::string_view icon);
    Event<int32_t, PlunderRewardState> Event_RecieveRewardClick;

    Button* FIELD(stageButton);

private:
    Image* FIELD(lightImage);
    Image* FIELD(itemImage);
    Label* FIELD(stageText);
    int32_t stage = 0;
    PlunderRewardState state = PlunderRewardState::lOCK;
    Tween sequeue;
};
