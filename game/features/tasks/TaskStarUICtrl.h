#pragma once
#include "game/ui/UIBase.h"

// Shows how many task stars the player has, of all that there are.
class TaskStarUICtrl : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow() override;

private:
    Label* describeText = nullptr;
    Node *light1 = nullptr, *light2 = nullptr, *light3 = nullptr, *iconTrans = nullptr;
};
