#pragma once
#include "game/ui/UIBase.h"

struct MapUnlockData;

// The panel that explains how much dragon power an area needs, and how the player gets more of it.
class MonsterPowerUnlockTipUICtrl : public UIBase {
public:
    static void Open(const MapUnlockData& area);

private:
    void Fill(const MapUnlockData& area);

    Label* FIELD(sliderText);
    engine::VeliskSlider* FIELD(sliderValueImage);
};
