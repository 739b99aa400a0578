#include "game/features/alliance/ExitLeaguePanel.h"

#include "game/features/alliance/LeagueModel.h"
#include "game/tables/L10NMgr.h"
#include "game/ui/UIAnimation.h"

FIELDS(ExitLeaguePanel, Component, confirmButton, cancelButton, contentText)

void ExitLeaguePanel::Created()
{
    cancelButton->click.Add(this, [this] { PlayUIAnimation(node, UIAnimationEnum::Hide); });
    confirmButton->click.Add(this, [this] {
        PlayUIAnimation(node, UIAnimationEnum::Hide);
        Event_OnConfirmButtonClick.Raise();
    });
}

void ExitLeaguePanel::ShowUI()
{
    contentText->SetText(L10NMgr::GetText(LeagueModel::IsLeader() ? 26500005 : 26500002));
    PlayUIAnimation(node, UIAnimationEnum::Appear);
}
