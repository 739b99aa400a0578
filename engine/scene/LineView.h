#pragma once
#include <vector>

#include "engine/scene/Drawing.h"

namespace engine {

// A line through points, in the scene or on a canvas.
class LineView : public Drawing {
public:
    void Bind(Binder& binder) override;
    void Draw(Painter& painter) override;
    Rect LocalBounds() const override;

    std::vector<Vec2> points;  // in the node's own coordinates
    float width = 0.1f;
    bool closed = false;  // also joins the last point to the first
    bool pairs = false;   // separate lines from the first point to the second, from the third to the fourth and so on

private:
    void DrawPairs(Painter& painter) const;
};

}  // namespace engine
