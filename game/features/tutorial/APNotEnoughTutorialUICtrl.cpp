#include "game/features/tutorial/APNotEnoughTutorialUICtrl.h"

#include "game/tables/L10NMgr.h"

FIELDS(APNotEnoughTutorialUICtrl, UIBase, contentText)

void APNotEnoughTutorialUICtrl::OnCreate()
{
    constexpr int32_t outOfStamina = 30300065;
    contentText->SetText("<sprite name=tip_icon> " + L10NMgr::GetText(outOfStamina, "<sprite name=icon_ap>"));
}
