#pragma once
#include "engine/scene/Component.h"

// Adds the handlers of features that hear deeds, and some for events of the layers below and of other features.
// Features add most handlers of such events themselves.
class Listeners : public engine::Component {
public:
    void Bind(engine::Binder& binder) override;
    void Created() override;
};
