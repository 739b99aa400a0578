#pragma once
#include "engine/Names.h"

class MapObject;

// The bar over what brings forth something by itself. It goes when nothing more comes.
class DerivativeProgressbar : public Component {
public:
    static Ref<DerivativeProgressbar> Show(MapObject& source);
    void Hide();

    void Bind(Binder& binder) override;
    void LateUpdate() override;

private:
    VeliskSlider* apSlider = nullptr;
    Ref<MapObject> source;
};
