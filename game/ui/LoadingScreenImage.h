#pragma once
#include "engine/Names.h"
#include "engine/scene/Component.h"

// Fits the loading screen's picture to the shape of the device.
class LoadingScreenImage : public Component {
public:
    void Bind(Binder& binder) override;
    void Started() override;

private:
    Node* bgTransform = nullptr;
};
