#pragma once
#include "engine/scene/Component.h"

// Says which feature hears what from the layers below, which do not know the features.
class Listeners : public engine::Component {
public:
    void Bind(engine::Binder& binder) override;
    void Created() override;
};
