#include "game/features/stamina/APEnoughUICtrl.h"

#include "game/ui/UIAnimation.h"

FIELDS(APEnoughUICtrl, UIBase, backGround, startButton, closeButton)

void APEnoughUICtrl::OnCreate()
{
    for (Button* button : {startButton, closeButton}) button->click.Add(this, [this] { Hide(); });
}

void APEnoughUICtrl::OnShow() { PlayUIAnimation(backGround, UIAnimationEnum::Appear); }
