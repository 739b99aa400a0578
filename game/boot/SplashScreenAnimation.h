#pragma once
#include "engine/motion/Skeleton.h"
#include "engine/Names.h"

// Animates the title screen: two groups of things drift around their places, and birds begin to flap one after another.
class SplashScreenAnimation : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Enabled() override;

    std::vector<Node*> flyingObjects, flyingObjects1;
    std::vector<engine::Skeleton*> birds;

private:
    void PlayFlyingShake(const std::vector<Node*>& objects, const std::vector<Vec2>& originPos);

    std::vector<Vec2> flyingObjectsOriginPos, flyingObjects1OriginPos;
};
