#pragma once
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

// Puts its node at a random place within a rectangle each time the node appears.
class RandomPosition : public engine::Component {
public:
    void Bind(engine::Binder& binder) override;
    void Enabled() override;

    engine::Vec2 rangeMin, rangeMax;
};
