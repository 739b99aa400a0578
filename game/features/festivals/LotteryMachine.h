#pragma once
#include "engine/Names.h"

// The picture of a lottery machine: its balls jump and fall, and one comes out. It does not show what was won.
class LotteryMachine : public Component {
public:
    void Update() override;
    void Disabled() override;

    void StartPlay(std::function<void()> over);  // also calls back when the window is closed early

    float FIELD(maxXRadius) = 0, FIELD(maxYRadius) = 0;  // of the glass that holds the balls
    Image* FIELD(insImage);                              // the template of the balls
    Node* FIELD(lotteryMachineCenter);
    Image* FIELD(animationBallImage);  // the ball that comes out
    Node* FIELD(animationBallBGImage);
    Node* FIELD(maskPanel);  // darkens the window behind the machine

private:
    struct LotteryBall {
        Image* image;
        Vec2 place, speed;
        int32_t jumps = 0;  // still to come
        float wait = 0;     // seconds until the next one
    };
    Routine Play();
    void MakeBalls();

    std::vector<LotteryBall> balls;
    std::function<void()> Event_CloseUI;
    engine::RoutineHandle playing;
};
