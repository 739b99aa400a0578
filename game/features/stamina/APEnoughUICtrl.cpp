#include "game/features/stamina/APEnoughUICtrl.h"

FIELDS(APEnoughUICtrl, UIBase, startButton, closeButton)

void APEnoughUICtrl::OnCreate()
{
    for (Button* button : {startButton, closeButton}) button->click.Add(this, [this] { Hide(); });
}
