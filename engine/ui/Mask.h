#pragma once
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

namespace engine {

// Cuts off everything at its node and below that reaches out of the node's rectangle. Drawings need no code for this.
class Mask : public Component {
public:
    void Enabled() override;
    void Disabled() override;

    bool Contains(Vec3 world) const;

    // Whether a point of a node lies within all masks at the node and above it.
    static bool Shows(const Node& node, Vec3 world);
};

}  // namespace engine
