#pragma once
#include "game/ui/UIBase.h"

// A new level of the large festival, celebrated for two seconds.
class MajorFestivalPopUpsUICtrl : public UIBase {
public:
    static void Open(bool hasGlory);  // the pass for more rewards

    void Bind(Binder& binder) override;

private:
    void Fill(bool hasGlory);
    void PlayLevelUp();

    Node *panel = nullptr, *levelUpGroup = nullptr;
    Image *iconImage = nullptr, *lightImage = nullptr;
    Label *levelValueText = nullptr, *levelUpText = nullptr;
    Group* alpaGroup = nullptr;
    Tween celebration;
};
