#pragma once
#include "game/ui/UIBase.h"

// Explains stamina when the player lacks it for the first time.
class APNotEnoughTutorialUICtrl : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;

    Label* contentText = nullptr;
};
