#pragma once
#include "game/ui/UIBase.h"

enum class MajorFestivalAnimationEnum { LevelUpHaveGlory, LevelUpNoGlory, GloryGet };

// A new level of the large festival, celebrated for two seconds.
class MajorFestivalPopUpsUICtrl : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnShow(std::any kind) override;  // a MajorFestivalAnimationEnum

private:
    void PlayLevelUp();

    Node *panel = nullptr, *levelUpGroup = nullptr;
    Image *iconImage = nullptr, *lightImage = nullptr;
    Label *levelValueText = nullptr, *levelUpText = nullptr;
    Group* alpaGroup = nullptr;
};
