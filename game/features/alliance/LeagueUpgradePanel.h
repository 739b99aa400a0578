#pragma once
#include "engine/Names.h"

// Shows what the alliance's new level brings: more members, technologies and bosses.
class LeagueUpgradePanel : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void ShowUI(int32_t oldLevel, int32_t newLevel);

    Event<> Event_LeagueUpgradePanelClose;

private:
    Button *closeButton = nullptr, *okButton = nullptr;
    Label *memberOldText = nullptr, *memberNewText = nullptr, *technologyOldText = nullptr;
    Label *technologyNewText = nullptr, *bossOldText = nullptr, *bossNewText = nullptr;
};
