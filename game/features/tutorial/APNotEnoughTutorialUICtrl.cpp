#include "game/features/tutorial/APNotEnoughTutorialUICtrl.h"

#include "game/tables/L10NMgr.h"
#include "game/ui/UIAnimation.h"

FIELDS(APNotEnoughTutorialUICtrl, UIBase, backGround, closeButton, confirmButton, titleText, contentText, recoverText,
       nextText, confirmText)

void APNotEnoughTutorialUICtrl::OnCreate()
{
    for (Button* button : {closeButton, confirmButton}) button->click.Add(this, [this] { HideWith(backGround); });
    titleText->SetText(L10NMgr::GetText(Words::TooTired));
    contentText->SetText("<sprite name=tip_icon> " + Format(L10NMgr::GetText(30300065), "<sprite name=icon_ap>"));
    recoverText->SetText(L10NMgr::GetText(30300112));
    nextText->SetText(L10NMgr::GetText(30300113));
    confirmText->SetText(L10NMgr::GetText(30300066));
}

void APNotEnoughTutorialUICtrl::OnShow() { PlayUIAnimation(backGround, UIAnimationEnum::Appear); }
