#pragma once
#include "engine/scene/Area.h"
#include "engine/scene/Drawing.h"
#include "engine/scene/Fields.h"

namespace engine {

// A drawing that fills the rectangle of a user-interface node. Touches do not reach what lies behind it, even if the
// drawing is transparent, unless `catches` is off.
class Graphic : public Drawing {
public:
    Rect LocalBounds() const override { return node->area->Local(); }

    bool FIELD(catches) = true;
    // Whether the drawing catches touches at a point of its rectangle, given in the node's own coordinates.
    virtual bool Covers(Vec2) const { return true; }
};

// Draws nothing, but catches touches.
class Catcher : public Graphic {
public:
    void Draw(Painter&) override {}
};

}  // namespace engine
