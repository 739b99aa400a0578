#include "game/features/stamina/APFullUICtrl.h"

#include "game/core/PlayerData.h"
#include "game/ui/UIAnimation.h"

FIELDS(APFullUICtrl, UIBase, backGround, countText, closeButton, okButton)

void APFullUICtrl::OnCreate()
{
    for (Button* button : {closeButton, okButton}) button->click.Add(this, [this] { Hide(); });
}

void APFullUICtrl::OnShow()
{
    countText->SetText(engine::ToText(PlayerData::CurrentAP()));
    PlayUIAnimation(backGround, UIAnimationEnum::Appear);
}
