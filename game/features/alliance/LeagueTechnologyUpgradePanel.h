#pragma once
#include "engine/Names.h"

namespace engine {
class Particles;
}

// Celebrates that a donation has lifted a technology to its next level.
class LeagueTechnologyUpgradePanel : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void ShowUI(int32_t type, int32_t oldLevel, int32_t newLevel);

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
