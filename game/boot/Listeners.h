#pragma once
#include "engine/scene/Component.h"

// Adds the handlers of features that hear deeds, and some for other events in the layers below. Features add most
// handlers of such events themselves.
class Listeners : public engine::Component {
public:
    void Bind(engine::Binder& binder) override;
    void Created() override;
};
