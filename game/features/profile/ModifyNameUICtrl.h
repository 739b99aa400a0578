#pragma once
#include "game/ui/UIBase.h"

// Where the player writes a new name. The first one is free, every other costs gems.
class ModifyNameUICtrl : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow() override;

private:
    void ModifyName();

    InputField* inputFiled = nullptr;
    Button *freeButton = nullptr, *paidButton = nullptr;
    Label* paidText = nullptr;
};
