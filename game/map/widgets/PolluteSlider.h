#pragma once
#include "engine/Names.h"

class MapObject;

// The bar over land that an evil monster spoils: how far it has come. It runs by itself, and hides with the thing that
// stands there.
class PolluteSlider : public Component {
public:
    static Ref<PolluteSlider> Show(MapObject& target, float totalTime);  // seconds
    void Pause() { slider->Pause(); }
    void Play() { slider->Play(); }
    void Hide();

    void Bind(Binder& binder) override;
    void LateUpdate() override;

private:
    VeliskSlider* slider = nullptr;
    Ref<MapObject> target;
};
