#pragma once
#include "engine/scene/Component.h"

namespace engine {

// Fades everything below its node and decides whether it can be used. Drawings need not know of it: the painter mixes
// the opacity into all they draw.
class Group : public Component {
public:
    void Bind(Binder& binder) override;
    void Enabled() override;
    void Disabled() override;

    float alpha = 1;
    bool interactable = true;   // off: buttons below look and act disabled
    bool blocksTouches = true;  // off: touches go through to what lies behind

    // What all groups over a node make of it together.
    struct State {
        float alpha = 1;
        bool interactable = true, blocksTouches = true;
    };
    static State Over(const Node& node);
};

}  // namespace engine
