#include "game/ui/dialogs/DescriptionWindowUI.h"

FIELDS(DescriptionWindowUI, UIBase, okButton)

void DescriptionWindowUI::OnCreate()
{
    okButton->click.Add(this, [this] {
        Event_OnOkButtonClick.Raise();
        ShrinkAway();
    });
}
