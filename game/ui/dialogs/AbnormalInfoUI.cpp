#include "game/ui/dialogs/AbnormalInfoUI.h"

#include "game/ui/UIAnimation.h"

FIELDS(AbnormalInfoUI, UIBase, background, confirmButton)

void AbnormalInfoUI::OnCreate()
{
    confirmButton->click.Add(this, [this] {
        Hide();
        if (auto call = callback) call();
    });
}

void AbnormalInfoUI::OnShow() { PlayUIAnimation(background, UIAnimationEnum::Appear).SetMaskEnable(false); }
