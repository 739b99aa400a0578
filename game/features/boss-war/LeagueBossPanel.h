#pragma once
#include "engine/Names.h"

class LeagueBossReadyUI;

// The page with the alliance's bosses, which its members fight one after another.
class LeagueBossPanel : public Component {
public:
    void Created() override;
    void Update() override;

    void ShowUI();
    void CloseWindows();         // closes LeagueBossReadyUI
    void PlayUnlockAnimation();  // plays the unlock animation of new bosses when the list is next loaded

private:
    void RefreshList();

    Label* FIELD(refreshTimeText);
    Button *FIELD(worldRankButton), *FIELD(bossHelpButton);
    ListView* FIELD(bossList);
    LeagueBossReadyUI* FIELD(leagueBossReadyUI);
    bool playAnimation = false;  // the next update of the list plays the unlock animation
};
