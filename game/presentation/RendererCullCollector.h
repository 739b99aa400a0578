#pragma once
#include "engine/Names.h"

// On a group of decorations: gives all their drawings to the scene's RendererCull.
class RendererCullCollector : public Component {
public:
    void Bind(Binder& binder) override;
    void Started() override;

private:
    Routine RegisterParticles();
};
