#pragma once
#include "game/map/widgets/ObjectWidget.h"

// The bar over what brings forth something by itself. It goes when nothing more comes.
class DerivativeProgressbar : public ObjectWidget {
public:
    static Ref<DerivativeProgressbar> Show(MapObject& source);

    void Bind(Binder& binder) override;

private:
    void Refresh() override;

    VeliskSlider* apSlider = nullptr;
};
