#include "game/ui/dialogs/DescriptionWindowUI.h"

#include "game/ui/UIAnimation.h"

FIELDS(DescriptionWindowUI, UIBase, panel, okButton)

void DescriptionWindowUI::OnCreate()
{
    okButton->click.Add(this, [this] {
        Event_OnOkButtonClick.Raise();
        HideWith(panel);
    });
}

void DescriptionWindowUI::OnShow() { PlayUIAnimation(panel, UIAnimationEnum::Appear); }
