#pragma once
#include "engine/Names.h"

class LeagueBossReadyUI;

// The page with the alliance's bosses, which its members fight one after another.
class LeagueBossPanel : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Enabled() override;
    void Update() override;

    void ShowUI();
    void CloseWindows();         // closes LeagueBossReadyUI
    void PlayUnlockAnimation();  // shows new bosses being unlocked when the list is next loaded

private:
    void RefreshList();

    Label* refreshTimeText = nullptr;
    Button *worldRankButton = nullptr, *bossHelpButton = nullptr;
    ListView* bossList = nullptr;
    LeagueBossReadyUI* leagueBossReadyUI = nullptr;
    bool playAnimation = false;  // the next list shows how bosses are unlocked
    // The place to which the list has scrolled by itself. It does so only once, so that the player can scroll on.
    int32_t shownPlace = -1;
};
