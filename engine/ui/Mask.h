#pragma once
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

namespace engine {

// Hides whatever below its node lies outside the node's rectangle. Drawings need not know of it.
class Mask : public Component {
public:
    void Bind(Binder& binder) override;
    void Enabled() override;
    void Disabled() override;

    bool Contains(Vec3 world) const;

    // Whether all masks over a node leave that point of it visible.
    static bool Shows(const Node& node, Vec3 world);
};

}  // namespace engine
