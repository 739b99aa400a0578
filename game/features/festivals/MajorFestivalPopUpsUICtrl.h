#pragma once
#include "game/ui/UIBase.h"

// Celebrates a new level of the large festival for two seconds, then closes by itself.
class MajorFestivalPopUpsUICtrl : public UIBase {
public:
    static void Open(bool hasGlory);  // the player has the glory pass

    bool GoBack() override { return true; }  // the celebration closes by itself

private:
    void Fill(bool hasGlory);
    void PlayLevelUp();

    Node *FIELD(panel), *FIELD(levelUpGroup);
    Image *FIELD(iconImage), *FIELD(lightImage);
    Label *FIELD(levelValueText), *FIELD(levelUpText);
    Group* FIELD(alpaGroup);
    Tween celebration;
};
