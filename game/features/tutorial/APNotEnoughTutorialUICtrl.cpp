#include "game/features/tutorial/APNotEnoughTutorialUICtrl.h"

#include "game/tables/L10NMgr.h"

FIELDS(APNotEnoughTutorialUICtrl, UIBase, backGround, closeButton, confirmButton, contentText)

void APNotEnoughTutorialUICtrl::OnCreate()
{
    for (Button* button : {closeButton, confirmButton}) button->click.Add(this, [this] { HideWith(backGround); });
    constexpr int32_t outOfStamina = 30300065;
    contentText->SetText("<sprite name=tip_icon> " + Format(L10NMgr::GetText(outOfStamina), "<sprite name=icon_ap>"));
}
