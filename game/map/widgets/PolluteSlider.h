#pragma once
#include "game/map/widgets/ObjectWidget.h"

// The bar over land that an evil monster spoils: how far it has come. It goes when that stops.
class PolluteSlider : public ObjectWidget {
public:
    static Ref<PolluteSlider> Show(MapObject& ground);

    void Bind(Binder& binder) override;

private:
    void Refresh() override;

    VeliskSlider* slider = nullptr;
};
