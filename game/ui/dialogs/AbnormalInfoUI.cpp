#include "game/ui/dialogs/AbnormalInfoUI.h"

FIELDS(AbnormalInfoUI, UIBase, confirmButton)

void AbnormalInfoUI::OnCreate()
{
    confirmButton->click.Add(this, [this] {
        Hide();
        if (auto call = callback) call();
    });
}
