#include "game/features/profile/UserInforUICtrl.h"

#include "game/features/profile/UserInfor_AvatarInfor.h"
#include "game/features/profile/UserInfor_UserInfor.h"

FIELDS(UserInforUICtrl, UIBase, userInfor, avatarInfor)

void UserInforUICtrl::OnCreate()
{
    userInfor->Event_OnAvatarButtonClick.Add(this, [this] { ShowUI(false); });
    avatarInfor->Event_OnBackButtonClick.Add(this, [this] { ShowUI(true); });
}

void UserInforUICtrl::OnShow()
{
    UIBase::OnShow();
    ShowUI(true);
}

void UserInforUICtrl::ShowUI(bool isShowUser)
{
    userInfor->node->SetActive(isShowUser);
    avatarInfor->node->SetActive(!isShowUser);
    isShowUser ? userInfor->ShowUI() : avatarInfor->ShowUI();
}
