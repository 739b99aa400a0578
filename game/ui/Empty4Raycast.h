#pragma once
#include "engine/ui/Graphic.h"

// Stops touches and shows nothing. Templates know it by this name.
class Empty4Raycast : public engine::Catcher {
public:
    void Bind(engine::Binder& binder) override;
};
