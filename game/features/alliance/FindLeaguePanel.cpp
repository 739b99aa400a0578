#include "game/features/alliance/FindLeaguePanel.h"

#include "game/features/alliance/LeagueModel.h"
#include "game/ui/dialogs/AbnormalInfoUI.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

void FindLeaguePanel::Listen(LeagueItem& row)
{
    row.Event_OnAllianceIconClick.Add(
        this, [](const LeagueBaseData& league) { LeagueModel::ClientRequest_OtherLeagueData(league.id); });
    row.Event_OnJoinButtonClick.Add(this, [this](const LeagueBaseData& league) {
        LeagueModel::ClientRequest_JoinLeague(league, Alive(this, [this] { SayThatLeagueHasChanged(); }));
    });
    row.Event_OnApplyButtonClick.Add(this, [this](const LeagueBaseData& league) {
        auto answered = [this](bool hasApplied) { hasApplied ? ShowRows() : SayThatLeagueHasChanged(); };
        LeagueModel::ClientRequest_SendApply(league, Alive(this, answered));
    });
}

void FindLeaguePanel::SayThatLeagueHasChanged()
{
    if (!node->IsActiveInTree()) return;  // the player has gone on meanwhile
    auto* notice = UIMgr::ShowUI<AbnormalInfoUI>(UIDef::AbnormalInfoUI);
    if (notice) notice->SetCallback(Alive(this, [this] { FindOthers(); }));
}
