#pragma once
#include "engine/scene/Area.h"
#include "engine/scene/Drawing.h"

namespace engine {

// A drawing that fills the rectangle of a user-interface node. It stops touches unless `catches` is off, also when it
// cannot be seen.
class Graphic : public Drawing {
public:
    void Bind(Binder& binder) override;
    Rect LocalBounds() const override { return node->area->Local(); }

    bool catches = true;
    // A point in the node's own coordinates that is known to lie in its rectangle.
    virtual bool Covers(Vec2) const { return true; }
};

// Shows nothing and stops touches.
class Catcher : public Graphic {
public:
    void Bind(Binder& binder) override;
    void Draw(Painter&) override {}
};

}  // namespace engine
