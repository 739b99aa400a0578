#pragma once
#include "game/ui/UIBase.h"

// A word of encouragement before an adventure for which the player has the action points.
class APEnoughUICtrl : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow() override;

private:
    Node* backGround = nullptr;
    Button *startButton = nullptr, *closeButton = nullptr;
};
