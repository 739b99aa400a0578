#pragma once
#include "game/ui/UIBase.h"

class UserInfor_AvatarInfor;
class UserInfor_UserInfor;

// The player's profile, behind the avatar of the main screen: a page about them and one to choose another face.
class UserInforUICtrl : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow() override;

private:
    void ShowUI(bool isShowUser);

    Node* backGround = nullptr;
    UserInfor_UserInfor* userInfor = nullptr;
    UserInfor_AvatarInfor* avatarInfor = nullptr;
};
