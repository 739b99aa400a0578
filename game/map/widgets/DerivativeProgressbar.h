#pragma once
#include "game/map/widgets/ObjectWidget.h"

// The bar over an object that produces things by itself: how far the next one is. It disappears when nothing more
// comes.
class DerivativeProgressbar : public ObjectWidget {
public:
    static Ref<DerivativeProgressbar> Show(MapObject& source);

private:
    void Refresh() override;

    VeliskSlider* FIELD(apSlider);
};
