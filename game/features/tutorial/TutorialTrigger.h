#pragma once
#include "engine/Names.h"
#include "game/features/tutorial/TutorialModel.h"

// On a button in a panel: it leads a step of the tutorial on or back, or puts it away for now.
//     btn lineUpButton 0 0 90 90 class=TutorialButtonEvent intervalId=15 index=14110
class TutorialButtonEvent : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    int32_t intervalId = 0, index = 0;
    bool isBack = false, isLater = false;
};

// Answers when the player presses what a step of the tutorial points at, but not sooner than `responseTime` after this
// came into sight or answered last: it calls a method, as buttons do, and leads the step on unless `goesOn` is false.
//     node hint 0 0 class=TutorialTrigger intervalId=1 index=10 click=Hide goesOn=false
class TutorialTrigger : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Enabled() override { timing = 0; }
    void Update() override { timing += Time::Delta(); }

    int32_t intervalId = 0, index = 0;
    float responseTime = 0;
    std::string action;
    bool goesOn = true;

private:
    void TutorialEnter(TutorialSection section, int32_t id);

    float timing = 0;
};
