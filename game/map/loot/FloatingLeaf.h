#pragma once
#include "engine/scene/Component.h"

// Lets the wind carry an object across the map, from the left edge to the right one, where it is removed. The object
// stops while the player holds it.
class FloatingLeaf : public engine::Component {
public:
    void OnTake() override { speed = 0; }  // it stays where it is until InitFloatLeaves
    void Update() override;

    void InitFloatLeaves(float speed);  // units a second

private:
    void CycleMoveY();

    float speed = 0;
    float timer = 0;              // seconds since its last change of height and angle
    float targetY = 0, tilt = 0;  // tilt: degrees a second
};
