#pragma once
#include "engine/motion/Skeleton.h"
#include "engine/Names.h"

// Animates the title screen: two groups of things drift around their places, and birds begin to flap one after another.
class SplashScreenAnimation : public Component {
public:
    void Created() override;
    void Enabled() override;

    std::vector<Node*> FIELD(flyingObjects), FIELD(flyingObjects1);
    std::vector<engine::Skeleton*> FIELD(birds);

private:
    void PlayFlyingShake(const std::vector<Node*>& objects, const std::vector<Vec2>& originPos);

    std::vector<Vec2> flyingObjectsOriginPos, flyingObjects1OriginPos;
};
