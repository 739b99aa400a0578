#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/Layers.h"

// Beside a drawing of a map object: how it is sorted among the other parts of that object. From this its order among
// all objects follows anew whenever the object moves.
class SortingOrderTag : public engine::Component {
public:
    void Bind(engine::Binder& binder) override;

    engine::SortingLayerId sortingLayer{};
    int32_t sortingOrder = 0;
    float zOrder = 0;
};

// Beside a drawing that keeps its order wherever the object goes, such as foam that lies below every shore.
class SortingOrderTagImmune : public engine::Component {
public:
    void Bind(engine::Binder& binder) override;
};
