#pragma once
#include "engine/scene/Component.h"

// Fits the loading screen's picture to the shape of the device.
class LoadingScreenImage : public engine::Component {
public:
    void Bind(engine::Binder& binder) override;
    void Started() override;

private:
    engine::Node* bgTransform = nullptr;
};
