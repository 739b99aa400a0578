#pragma once
#include "engine/scene/Component.h"

// Follows links from outside the game, which open a panel or an activity.
class DeepLinks : public engine::Component {
public:
    void Bind(engine::Binder& binder) override;
    void Created() override;
};
