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
    constexpr int32_t leaderLeavesText = 26500005, memberLeavesText = 26500002;
    contentText->SetText(L10NMgr::GetText(LeagueModel::IsLeader() ? leaderLeavesText : memberLeavesText));
    PlayUIAnimation(node, UIAnimationEnum::Appear);
}
