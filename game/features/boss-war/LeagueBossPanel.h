#pragma once
#include "engine/Names.h"

class LeagueBossReadyUI;

// The page with the alliance's bosses, which its members fight one after another.
class LeagueBossPanel : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Update() override;

    void ShowUI();
    void CloseWindows();         // closes LeagueBossReadyUI
    void PlayUnlockAnimation();  // plays the unlock animation of new bosses when the list is next loaded

private:
    void RefreshList();

    Label* refreshTimeText = nullptr;
    Button *worldRankButton = nullptr, *bossHelpButton = nullptr;
    ListView* bossList = nullptr;
    LeagueBossReadyUI* leagueBossReadyUI = nullptr;
    bool playAnimation = false;  // the next update of the list plays the unlock animation
};
