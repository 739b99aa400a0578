#pragma once
#include "game/ui/UIBase.h"

class CheckActivityPanel;

// The window of all activities.
class AllActivityUICtrl : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow() override;

    Node* backGround = nullptr;
    Label* checkActivityText = nullptr;
    Button* closeButton = nullptr;
    CheckActivityPanel* checkActivityContent = nullptr;

private:
    void RefreshTitle();
};
