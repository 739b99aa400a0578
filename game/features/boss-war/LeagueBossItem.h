#pragma once
#include "engine/Names.h"
#include "engine/ui/VeliskWrapContentItem.h"
#include "game/features/boss-war/LeagueBossUIModel.h"

// A boss of the ladder. The one whose turn it is can be attacked; with those that have been, a list tells who did most.
class LeagueBossItem : public engine::VeliskWrapContentItem {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    void Show(const LeagueBossItemData& boss, bool isNew);  // new: the alliance's level has just come so far
    Event<int32_t> Event_BossItemButtonClick;               // the level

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
