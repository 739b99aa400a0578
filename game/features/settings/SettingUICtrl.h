#pragma once
#include "game/core/Timer.h"
#include "game/ui/UIBase.h"

class SettingItem;

// The window of settings, with buttons to rate the game, to write to its support, to restore purchases, to bind the
// account and to sign out.
class SettingUICtrl : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow() override;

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
