#pragma once
#include "game/ui/UIBase.h"

class UserInfor_UserInfor;

// The player's profile, behind the avatar of the main screen.
class UserInforUICtrl : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow() override;

private:
    Node* backGround = nullptr;
    Button* closeButton = nullptr;
    UserInfor_UserInfor* userInfor = nullptr;
};
