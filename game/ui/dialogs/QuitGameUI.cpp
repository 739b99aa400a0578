#include "game/ui/dialogs/QuitGameUI.h"

#include "engine/desktop/Device.h"

FIELDS(QuitGameUI, UIBase, yesButton)

void QuitGameUI::OnCreate()
{
    yesButton->click.Add(this, [this] {
        engine::Device::Quit();
        Hide();
    });
}
