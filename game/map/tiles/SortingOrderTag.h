#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/Layers.h"

// Keeps the order of a drawing among the parts of its map object. Each time the object moves, TileObjectRenderer
// computes from this the drawing's order among all objects. Stands on the drawing's node.
class SortingOrderTag : public engine::Component {
public:
    engine::SortingLayerId FIELD(sortingLayer);
    int32_t FIELD(sortingOrder) = 0;
    float FIELD(zOrder) = 0;
};

// Marks a drawing that keeps its order wherever the object goes, such as foam that lies below every shore.
class SortingOrderTagImmune : public engine::Component {};
