#pragma once
#include "game/ui/UIBase.h"

class UserInfor_AvatarInfor;
class UserInfor_UserInfor;

// The player's profile, opened by the avatar on the main screen: a page about the player, and one to choose an avatar
// and a frame.
class UserInforUICtrl : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow() override;

private:
    void ShowUI(bool isShowUser);

    UserInfor_UserInfor* userInfor = nullptr;
    UserInfor_AvatarInfor* avatarInfor = nullptr;
};
