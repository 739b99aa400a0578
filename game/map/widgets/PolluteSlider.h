#pragma once
#include "game/map/widgets/ObjectWidget.h"

// The bar over a cell that an evil monster is spoiling: how much is done. It disappears when the monster stops.
class PolluteSlider : public ObjectWidget {
public:
    static Ref<PolluteSlider> Show(MapObject& ground);

private:
    void Refresh() override;

    VeliskSlider* FIELD(slider);
};
