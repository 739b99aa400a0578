#pragma once
#include "game/ui/UIBase.h"

// Celebrates a new level of the large festival for two seconds, then closes by itself.
class MajorFestivalPopUpsUICtrl : public UIBase {
public:
    static void Open(bool hasGlory);  // the player has the glory pass

    void Bind(Binder& binder) override;
    bool GoBack() override { return true; }  // the celebration closes by itself

private:
    void Fill(bool hasGlory);
    void PlayLevelUp();

    Node *panel = nullptr, *levelUpGroup = nullptr;
    Image *iconImage = nullptr, *lightImage = nullptr;
    Label *levelValueText = nullptr, *levelUpText = nullptr;
    Group* alpaGroup = nullptr;
    Tween celebration;
};
