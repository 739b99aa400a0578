#pragma once
#include "game/ui/UIBase.h"

// Pictures of three depths, which drift the more the nearer they are: the title's clouds, and what festivals put there.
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
