#pragma once
#include "game/ui/UIBase.h"

// Lets the title's clouds and the pictures that festivals add drift about. There are three groups: the nearer a group
// seems, the farther its pictures drift.
class SplashScreenAnimation_Festival : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Enabled() override;

    std::vector<Node*> flyingObjectsFar, flyingObjectsNear, flyingObjectsCloset;

private:
    void PlayFlyingShake(const std::vector<Node*>& objects, float randomDistance, const std::vector<Vec2>& originPos);

    std::vector<Vec2> flyingObjectsFarOriginPos, flyingObjectsNearOriginPos, flyingObjectsClosetOriginPos;
};
