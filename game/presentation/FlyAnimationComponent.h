#pragma once
#include <functional>

#include "engine/Names.h"

// Moves its node to a place in the world in a straight line, faster and faster.
class FlyAnimationComponent : public Component {
public:
    void Update() override;

    void InitData(Vec3 end, std::function<void()> callBack);  // sets out at once and calls back on arrival

private:
    Vec3 startPos, endPos;
    bool isRun = false;
    std::function<void()> callback;
    float time = 0, speed = 0, timeFactor = 1;
};
