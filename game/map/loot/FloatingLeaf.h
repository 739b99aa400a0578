#pragma once
#include "engine/scene/Component.h"

// What the wind carries across the map, from its left edge to the right one, where it is lost. It stays while the
// player holds it.
class FloatingLeaf : public engine::Component {
public:
    void Bind(engine::Binder& binder) override;
    void OnTake() override { speed = 0; }  // until there is wind again
    void Update() override;

    void InitFloatLeaves(float speed);  // units a second

private:
    void CycleMoveY();

    float speed = 0;
    float timer = 0;              // since it was last turned elsewhere
    float targetY = 0, tilt = 0;  // tilt: degrees a second
};
