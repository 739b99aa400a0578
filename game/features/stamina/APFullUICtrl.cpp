#include "game/features/stamina/APFullUICtrl.h"

#include "game/core/PlayerData.h"

FIELDS(APFullUICtrl, UIBase, countText, closeButton, okButton)

void APFullUICtrl::OnCreate()
{
    for (Button* button : {closeButton, okButton}) button->click.Add(this, [this] { Hide(); });
}

void APFullUICtrl::OnShow()
{
    UIBase::OnShow();
    countText->SetText(engine::ToText(PlayerData::CurrentAP()));
}
