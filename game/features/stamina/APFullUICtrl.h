#pragma once
#include "game/ui/UIBase.h"

// Nothing is missing: the player has all the action points that come back by themselves, or more.
class APFullUICtrl : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow() override;

private:
    Node* backGround = nullptr;
    Label *titleText = nullptr, *describeText = nullptr, *tipText = nullptr;
    Label* countText = nullptr;
    Button *closeButton = nullptr, *okButton = nullptr;
    Label* okText = nullptr;
};
