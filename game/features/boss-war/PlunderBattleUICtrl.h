#pragma once
#include "game/ui/UIBase.h"

// The screen over an arena challenge, which gives way to the result once that is settled.
class PlunderBattleUICtrl : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;

private:
    Button* helpButton = nullptr;
};
