#pragma once
#include "game/map/widgets/ObjectWidget.h"

// The bar over land that an evil monster spoils: how far it has come. It runs by itself, and hides with the thing that
// stands there.
class PolluteSlider : public ObjectWidget {
public:
    static Ref<PolluteSlider> Show(MapObject& target, float totalTime);  // seconds
    void Pause() { slider->Pause(); }
    void Play() { slider->Play(); }

    void Bind(Binder& binder) override;

private:
    VeliskSlider* slider = nullptr;
};
