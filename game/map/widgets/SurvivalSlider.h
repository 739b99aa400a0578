#pragma once
#include "engine/Names.h"

class MapObject;

// The bar of a thing that does not last, over its head: how much of its time has gone, and how much is left. It hides
// while that time stands still.
class SurvivalSlider : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void LateUpdate() override;

private:
    VeliskSlider* progress = nullptr;
    Label* remainTimeText = nullptr;
};
