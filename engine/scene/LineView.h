#pragma once
#include <vector>

#include "engine/scene/Drawing.h"
#include "engine/scene/Fields.h"

namespace engine {

// A line through points, in the scene or on a canvas.
class LineView : public Drawing {
public:
    void Draw(Painter& painter) override;
    Rect LocalBounds() const override;

    std::vector<Vec2> points;  // in the node's own coordinates
    float FIELD(width) = 0.1f;
    bool FIELD(closed) = false;  // also joins the last point to the first
    bool FIELD(pairs) = false;   // draws separate lines: first point to second, third to fourth and so on

private:
    void DrawPairs(Painter& painter) const;
};

}  // namespace engine
