#pragma once
#include "engine/core/Math.h"
#include "engine/scene/Camera.h"
#include "engine/scene/Fields.h"

namespace engine {

// The area in which a thing in the world can be touched. The area moves with its node.
class HitBox : public Component {
public:
    void Enabled() override;
    void Disabled() override;

    Vec2 FIELD(size) = {1, 1};
    Vec2 FIELD(offset);
    // The visible pixels of the sprite can be touched too, even outside the box. A touch elsewhere in the box only
    // counts if it hits no other thing better.
    bool FIELD(asSeen) = false;

    bool Contains(Vec2 world) const;
    bool HasInCorner(Vec2 world) const;  // outside the ellipse that fills the box

private:
    Vec2 DistanceFromMiddle(Vec2 world) const;  // for each axis: 0 in the middle, 1 at the edges of the box
};

// The box of the object that is visible at a screen point, else a box that contains the point, else null. Of several,
// the one drawn in front. `layers` is a mask of node layers.
HitBox* Pick(const Camera& camera, Vec2 screen, uint32_t layers = 0xFFFFFFFF);
// All boxes on one node layer that contain a point of the world.
std::vector<HitBox*> Overlap(Vec2 world, int layer);

}  // namespace engine
