#pragma once
#include "engine/Names.h"

// The machine full of balls: they whirl and fall, and one comes out. It knows nothing of what was won.
class LotteryMachine : public Component {
public:
    void Bind(Binder& binder) override;
    void Update() override;

    void StartPlay(std::function<void()> over);

    float maxXRadius = 0, maxYRadius = 0;  // in which the balls stay
    Image* insImage = nullptr;             // of which they are made
    Node* lotteryMachineCenter = nullptr;
    Image* animationBallImage = nullptr;  // the one that comes out
    Node* animationBallBGImage = nullptr;
    Node* maskPanel = nullptr;  // darkens the window behind it

private:
    struct Ball {
        Image* image;
        Vec2 place, speed;
    };
    Routine Play();
    void MakeBalls();

    std::vector<Ball> balls;
    bool isWhirling = false;
    std::function<void()> Event_CloseUI;
    engine::RoutineHandle playing;
};
