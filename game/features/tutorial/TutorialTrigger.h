#pragma once
#include "engine/Names.h"
#include "game/features/tutorial/TutorialModel.h"

// When the player taps what a tutorial step points at, this runs the method named by `click`, as buttons do, and goes
// to the next step unless `whetherGoStep` is false. Taps are ignored for `responseTime` seconds after the node has
// appeared or has led to the next step.
//     node hint 0 0 class=TutorialTrigger intervalId=1 index=10 click=Hide whetherGoStep=false
class TutorialTrigger : public Component {
public:
    void Created() override;
    void Enabled() override { timing = 0; }
    void Update() override { timing += Time::Delta(); }

    int32_t FIELD(intervalId) = 0, FIELD(index) = 0;
    float FIELD(responseTime) = 0;
    std::string FIELD(action);
    bool FIELD(whetherGoStep) = true;

private:
    void TutorialEnter(TutorialSection section, int32_t id);

    float timing = 0;
};
