#include "game/features/alliance/ExitLeaguePanel.h"

#include "game/ui/UIAnimation.h"

FIELDS(ExitLeaguePanel, Component, confirmButton, cancelButton)

void ExitLeaguePanel::Created()
{
    cancelButton->click.Add(this, [this] { HideUIAnimation(node); });
    confirmButton->click.Add(this, [this] {
        HideUIAnimation(node);
        Event_OnConfirmButtonClick.Raise();
    });
}

void ExitLeaguePanel::ShowUI() { PlayUIAnimation(node, UIAnimationEnum::Appear); }
