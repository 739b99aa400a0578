#pragma once
#include "game/map/widgets/ObjectWidget.h"

// The bar over a house in which dragons sleep. Shows the time until the next one wakes and the number of tired dragons,
// and has a button that offers to wake them for gems.
class SleepSlider : public ObjectWidget {
public:
    static Ref<SleepSlider> Show(MapObject& home);

    void OnTake() override;

private:
    void Refresh() override;

    VeliskSlider* FIELD(slider);
    Label *FIELD(sleepingTimeText), *FIELD(sleepingCountText);
    Button* FIELD(skipButton);
};
