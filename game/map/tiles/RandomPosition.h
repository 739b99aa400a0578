#pragma once
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

// Lies somewhere else within a rectangle whenever it appears.
class RandomPosition : public engine::Component {
public:
    void Bind(engine::Binder& binder) override;
    void Enabled() override;

    engine::Vec2 rangeMin, rangeMax;
};
