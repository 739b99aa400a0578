#pragma once
#include "engine/Names.h"
#include "game/map/grid/Point.h"

struct MapUnlockData;

// The sign over a locked area. Shows how much of the needed dragon power or spent gems the player has, and once that is
// enough, the button that opens the area.
class MapUnlockSlider : public Component {
public:
    void OnTake() override;
    void LateUpdate() override;

    void InitData(Point cell, const MapUnlockData& data);

    static constexpr int32_t Free_Unlock_Level = 20;  // from this player level on, some areas need no purchase

private:
    void Refresh();
    void OnUnlockButtonClick();
    void OnUnlockTipButtonClick();
    void ShowUnlockHighEndArea();

    const MapUnlockData* data = nullptr;
    bool isUnLockable = false;

    Node *FIELD(lockGroup), *FIELD(unlockGroup);
    Label *FIELD(lockTipText), *FIELD(powerProgressText);
    engine::VeliskSlider* FIELD(slider);
    Image *FIELD(unlockTipButtonImage), *FIELD(unlockButtonImage);
    Button *FIELD(unlockTipButton), *FIELD(unlockButton);
};
