#pragma once
#include "engine/Names.h"

class LeagueTechnologySection;

// Celebrates that the player's donation has raised a technology to its next level.
class LeagueTechnologyUpgradePanel : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void ShowUI(const LeagueTechnologySection& technology, int32_t oldLevel);

private:
    Routine Celebrate();

    Node* background = nullptr;
    Node* particle = nullptr;
    Image* typeIcon = nullptr;
    Label *oldLevelText = nullptr, *newLevelText = nullptr;
    Label *bonusText = nullptr, *oldBonusText = nullptr, *newBonusText = nullptr;
    Button* confirmButton = nullptr;
    RoutineHandle celebration;
};
