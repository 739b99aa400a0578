#include "game/ui/dialogs/AbnormalInfoUI.h"

COMPONENT(AbnormalInfoUI)

void AbnormalInfoUI::OnCreate()
{
    confirmButton->click.Add(this, [this] {
        Hide();
        if (auto call = callback) call();
    });
}
