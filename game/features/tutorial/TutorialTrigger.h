#pragma once
#include "engine/Names.h"
#include "game/features/tutorial/TutorialModel.h"

// On a button in a panel: it leads a step of the tutorial on, or back.
//     btn lineUpButton 0 0 90 90 class=TutorialButtonEvent intervalId=15 index=14110
class TutorialButtonEvent : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    int32_t intervalId = 0, index = 0;
    bool isBack = false;
};

// Goes on when the player presses what a step of the tutorial points at, but not sooner than `responseTime` after this
// came into sight or went on last.
class TutorialTrigger : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Enabled() override { timing = 0; }
    void Update() override { timing += Time::Delta(); }

    int32_t intervalId = 0, index = 0;
    float responseTime = 0;
    Event<> m_GuidEvent;  // what else happens then

private:
    void TutorialEnter(TutorialSection section, int32_t id);

    float timing = 0;
};
