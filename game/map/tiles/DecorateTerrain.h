#pragma once
#include <vector>

#include "engine/scene/Component.h"

// Something small to look at on the land's edge and in the sea around it: one of several things, or none.
class DecorateTerrain : public engine::Component {
public:
    void Bind(engine::Binder& binder) override;
    void RandomInstance();
    void HideAll();

    std::vector<engine::Node*> variants;
};
