#include "game/features/social/UserInforUICtrl.h"

#include "game/features/social/UserInfor_UserInfor.h"
#include "game/ui/UIAnimation.h"

FIELDS(UserInforUICtrl, UIBase, backGround, closeButton, userInfor)

void UserInforUICtrl::OnCreate()
{
    closeButton->click.Add(this, [this] { HideWith(backGround); });
    // pending: UserInfor_AvatarInfor::ShowUI()
}

void UserInforUICtrl::OnShow()
{
    UIBase::OnShow();
    PlayUIAnimation(backGround, UIAnimationEnum::Appear);
    userInfor->ShowUI();
}
