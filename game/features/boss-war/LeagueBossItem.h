#pragma once
#include "engine/Names.h"
#include "engine/ui/VeliskWrapContentItem.h"
#include "game/features/boss-war/LeagueBossUIModel.h"

// A row in the list of bosses. The player can tap the boss that is to be fought now, and can open the ranking by damage
// of that boss and of those that are dead.
class LeagueBossItem : public engine::VeliskWrapContentItem {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    // A new boss is shown as locked until `unlocks` plays the unlock animation.
    void Show(const LeagueBossItemData& boss, bool isNew, bool unlocks);
    Event<int32_t> Event_BossItemButtonClick;  // with the boss's level

private:
    void ShowState(BossState state);
    Routine PlayLockAnimation();

    Button* bossItemButton = nullptr;
    Image *bossBack = nullptr, *bossIcon = nullptr, *typeIcon = nullptr;
    Label* nameText = nullptr;
    VeliskSlider* progressBar = nullptr;
    Label *progressText = nullptr, *stateText = nullptr, *deadText = nullptr;
    Image *darkMask = nullptr, *stateImage = nullptr;
    Node* lockGroup = nullptr;
    Label* lockLevelText = nullptr;
    Button* rankButton = nullptr;

    LeagueBossItemData data;
    RoutineHandle unlocking;
};
