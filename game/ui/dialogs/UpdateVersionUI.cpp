#include "game/ui/dialogs/UpdateVersionUI.h"

COMPONENT(UpdateVersionUI)

void UpdateVersionUI::OnCreate()
{
    updateButton->click.Add(this, [this] {
        if (auto call = updateCallback) call();
    });
    cancleButton->click.Add(this, [this] {
        Hide();
        if (auto call = cancelCallback) call();
    });
}

void UpdateVersionUI::ShowUI(std::function<void()> update, std::function<void()> cancel)
{
    updateCallback = std::move(update);
    cancelCallback = std::move(cancel);
}
