#pragma once
#include "game/map/widgets/ObjectWidget.h"

// The bar over a house of sleepers: how long until the next one wakes, how many are tired, and a button for who cannot
// wait.
class SleepSlider : public ObjectWidget {
public:
    static Ref<SleepSlider> Show(MapObject& home);

    void Bind(Binder& binder) override;
    void OnTake() override;

private:
    void Refresh() override;

    VeliskSlider* slider = nullptr;
    Label *sleepingTimeText = nullptr, *sleepingCountText = nullptr;
    Button* skipButton = nullptr;
};
