#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/Fields.h"

namespace engine {

// Sets the opacity of everything at its node and below, and whether it can be touched. Drawings need no code for this,
// because the painter multiplies the opacity into everything they draw.
class Group : public Component {
public:
    void Enabled() override;
    void Disabled() override;

    float FIELD(alpha) = 1;
    bool FIELD(interactable) = true;   // off: buttons at this node and below ignore clicks
    bool FIELD(blocksTouches) = true;  // off: touches go through to what lies behind

    // The combined effect of all groups at a node and above it.
    struct State {
        float alpha = 1;
        bool interactable = true, blocksTouches = true;
    };
    static State Over(const Node& node);
};

}  // namespace engine
