#pragma once
#include "game/core/Timer.h"
#include "game/ui/UIBase.h"

class SettingItem;

// The settings, and the ways to rate the game, to write to its makers and to leave it for another account.
class SettingUICtrl : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow() override;

    Node* backGround = nullptr;
    Label* titleText = nullptr;
    Button *rateButton = nullptr, *contactUsButton = nullptr, *restoreButton = nullptr, *signOutButton = nullptr,
           *bindButton = nullptr, *closeButton = nullptr, *helpTipCloseButton = nullptr;
    Group* helpTipTransfrom = nullptr;
    Label* helpTipText = nullptr;
    Node* bindTipPanel = nullptr;

private:
    void OnSignOutButtonClick();
    void ShowAccountButtons();
    void EventShowSettingItemTip(const SettingItem& row);

    DelayAction delayHideHelpAction;
};
