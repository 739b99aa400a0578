#include "game/features/tutorial/APNotEnoughTutorialUICtrl.h"

#include "game/tables/L10NMgr.h"
#include "game/ui/UIAnimation.h"

FIELDS(APNotEnoughTutorialUICtrl, UIBase, backGround, closeButton, confirmButton, titleText, contentText, recoverText,
       nextText, confirmText)

void APNotEnoughTutorialUICtrl::OnCreate()
{
    for (Button* button : {closeButton, confirmButton}) button->click.Add(this, [this] { HideWith(backGround); });
    titleText->SetText(L10NMgr::GetText(Words::TooTired));
    constexpr int32_t outOfStamina = 30300065, itComesBack = 30300112, comeHomeForNow = 30300113, gotIt = 30300066;
    contentText->SetText("<sprite name=tip_icon> " + Format(L10NMgr::GetText(outOfStamina), "<sprite name=icon_ap>"));
    recoverText->SetText(L10NMgr::GetText(itComesBack));
    nextText->SetText(L10NMgr::GetText(comeHomeForNow));
    confirmText->SetText(L10NMgr::GetText(gotIt));
}

void APNotEnoughTutorialUICtrl::OnShow() { PlayUIAnimation(backGround, UIAnimationEnum::Appear); }
