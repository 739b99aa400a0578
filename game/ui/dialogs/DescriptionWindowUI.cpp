#include "game/ui/dialogs/DescriptionWindowUI.h"

FIELDS(DescriptionWindowUI, UIBase, panel, okButton)

void DescriptionWindowUI::OnCreate()
{
    okButton->click.Add(this, [this] {
        Event_OnOkButtonClick.Raise();
        HideWith(panel);
    });
}
