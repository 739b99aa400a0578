#pragma once
#include "engine/Names.h"

class MapObject;

// The bar over an object with a limited lifetime: how much of it has passed, and how much is left. Hidden until the
// lifetime begins, which it does only on cured land.
class SurvivalSlider : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void LateUpdate() override;

private:
    VeliskSlider* progress = nullptr;
    Label* remainTimeText = nullptr;
};
