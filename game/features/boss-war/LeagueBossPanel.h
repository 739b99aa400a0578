#pragma once
#include "engine/Names.h"

class LeagueBossReadyUI;

// The alliance's page with the ladder of its bosses.
class LeagueBossPanel : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Enabled() override;
    void Update() override;

    void ShowUI();
    void CloseWindows();         // those that stand over the page
    void PlayUnlockAnimation();  // of the bosses that came with the alliance's new level, once they are known

private:
    void RefreshList();

    Label* refreshTimeText = nullptr;
    Button *worldRankButton = nullptr, *bossHelpButton = nullptr;
    ListView* bossList = nullptr;
    LeagueBossReadyUI* leagueBossReadyUI = nullptr;
    bool playAnimation = false;
    int32_t shownPlace = -1;  // in the list, from which the player may swipe on
};
