#pragma once
#include "game/ui/UIBase.h"

// Comes before a player's first new name: that one is free, later ones are not.
class ModifyNameIntroduceUI : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow() override;

private:
    Node* backGround = nullptr;
    Label *titleText = nullptr, *contentText = nullptr, *continueText = nullptr;
    Button *closeButton = nullptr, *continueButton = nullptr;
};
