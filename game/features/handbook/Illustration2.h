#pragma once
#include "engine/Names.h"

// Rays that turn behind a legendary card for a while and fade away.
class Illustration2 : public Component {
public:
    void Bind(Binder& binder) override;
    void Enabled() override;
    void Update() override;

    Image* target = nullptr;
    float angularVelocity = 90;  // degrees a second
    float lifeTime = 3;

private:
    float timer = 0, initAlpha = -1;
    bool isPlaying = false;
};
