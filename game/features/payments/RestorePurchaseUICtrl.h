#pragma once
#include "game/ui/UIBase.h"

// For players who have paid and got nothing: restores their purchases, or opens the contact form.
class RestorePurchaseUICtrl : public UIBase {
public:
    void OnCreate() override;
    void OnShow() override;

    void RestoreFailed(const std::string& info);
    static void IOSRestoreConfirmCallback(bool confirm);  // ends the program if the player has confirmed

private:
    Label *FIELD(titleText), *FIELD(contentText), *FIELD(contentText1);
    Button *FIELD(contactUsButton), *FIELD(restoreButton);
};
