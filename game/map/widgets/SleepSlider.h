#pragma once
#include "engine/Names.h"

class MapObject;

// The bar over a house of sleepers: how long until the next one wakes, how many are tired, and a button for who cannot
// wait.
class SleepSlider : public Component {
public:
    static Ref<SleepSlider> Show(MapObject& home);
    void Hide();

    void Bind(Binder& binder) override;
    void Created() override;
    void LateUpdate() override;

private:
    VeliskSlider* slider = nullptr;
    Label *sleepingTimeText = nullptr, *sleepingCountText = nullptr;
    Button* skipButton = nullptr;
    Ref<MapObject> home;
};
