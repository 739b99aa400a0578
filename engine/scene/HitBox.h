#pragma once
#include "engine/core/Math.h"
#include "engine/scene/Camera.h"

namespace engine {

// The part of the world in which a thing can be touched. It follows its node.
class HitBox : public Component {
public:
    void Bind(Binder& binder) override;
    void Enabled() override;
    void Disabled() override;

    Vec2 size{1, 1};
    Vec2 offset;
    bool asSeen = false;  // also where the sprite beside it shows, and there before all that only stands near

    bool Contains(Vec2 world) const;
    bool HasInCorner(Vec2 world) const;  // outside the round that fills the box

private:
    Vec2 Away(Vec2 world) const;  // from its middle: 1 at each side
};

// The thing that is seen at a screen point, or else one near it, or null. Of several it is the one whose topmost
// drawing comes last. Layers are a mask of node layers.
HitBox* Pick(const Camera& camera, Vec2 screen, uint32_t layers = 0xFFFFFFFF);
// Everything on one node layer that covers a point of the world.
std::vector<HitBox*> Overlap(Vec2 world, int layer);

}  // namespace engine
