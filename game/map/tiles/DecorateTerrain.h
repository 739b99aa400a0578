#pragma once
#include <vector>

#include "engine/scene/Component.h"

// A small decoration on the land's edge or in the sea. Shows one of its variants, or none.
class DecorateTerrain : public engine::Component {
public:
    void RandomInstance();
    void HideAll();

    std::vector<engine::Node*> FIELD(variants);
};
