#pragma once
#include "engine/Names.h"

// On a group of decorations: gives all their drawings to the scene's RendererCull, in each life of the group from a
// pool.
class RendererCullCollector : public Component {
public:
    void Bind(Binder& binder) override;
    void Enabled() override;
};
