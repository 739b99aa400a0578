#pragma once
#include "game/ui/UIBase.h"

// Tells the player, before the first change of name, that this change is free and later ones cost gems.
class ModifyNameIntroduceUI : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;

private:
    Button* continueButton = nullptr;
};
