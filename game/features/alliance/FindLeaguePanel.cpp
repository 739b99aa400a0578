#include "game/features/alliance/FindLeaguePanel.h"

#include <network.pb.h>

#include "game/analytics/AnalyticsModel.h"
#include "game/core/PlayerData.h"
#include "game/features/alliance/LeagueModel.h"
#include "game/net/NetAPIDef.h"
#include "game/presentation/AnimMgr.h"
#include "game/ui/dialogs/AbnormalInfoUI.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

using namespace GameProto;

static bool HasEnoughTrophies(const LeagueBaseData& league)
{
    if (league.conditionType != CONDITION_TYPE_TROPHY || PlayerData::TrophyCount() >= league.conditionValue)
        return true;
    AnimMgr::PlayThirdLevelTip(L10NMgr::GetText(25700006));
    return false;
}

void FindLeaguePanel::Listen(LeagueItem& row)
{
    row.Event_OnAllianceIconClick.Add(
        this, [](const LeagueBaseData& league) { LeagueModel::ClientRequest_OtherLeagueData(league.id); });
    row.Event_OnJoinButtonClick.Add(this, [this](const LeagueBaseData& league) { Join(league); });
    row.Event_OnApplyButtonClick.Add(this, [this](const LeagueBaseData& league) { Apply(league); });
}

void FindLeaguePanel::Join(const LeagueBaseData& league)
{
    if (joinRequest.IsUnderWay() || !HasEnoughTrophies(league)) return;
    AnalyticsModel::UserDefineEvent(SelfEvent::LEAGUE_APPLY_TOTAL_COUNT);
    Join_alliance_event event;
    event.set_alliance_id(uint32_t(league.id));
    auto answered = [this](const Join_alliance_response& reply, Outcome outcome) {
        if (!LeagueModel::HasAgreedToJoin(outcome, reply.status())) return;
        if (reply.status() != GAME_COMMON_STATUS_SUCCESS) return SayThatItHasChanged();
        LeagueModel::JoinLeague(reply.data());
    };
    joinRequest.Send<Join_alliance_response>(this, NetAPIDef::eCTS_ALLIANCE_JOIN, &event, answered);
}

void FindLeaguePanel::Apply(const LeagueBaseData& league)
{
    if (LeagueModel::HasBeenSent(league.id)) return AnimMgr::PlayThirdLevelTip(L10NMgr::GetText(26400010));
    if (!HasEnoughTrophies(league)) return;
    Apply_alliance_event event;
    event.set_alliance_id(uint32_t(league.id));
    auto answered = [this, id = league.id](const Game_common_response& reply, Outcome outcome) {
        if (!LeagueModel::HasAgreedToJoin(outcome, reply.status())) return;
        if (reply.status() != GAME_COMMON_STATUS_SUCCESS) return SayThatItHasChanged();
        LeagueModel::SendApply(id);
        ShowRows();
    };
    applyRequests[league.id].Send<Game_common_response>(this, NetAPIDef::eCTS_ALLIANCE_APPLY, &event, answered);
}

void FindLeaguePanel::SayThatItHasChanged()
{
    auto* notice = UIMgr::ShowUI<AbnormalInfoUI>(UIDef::AbnormalInfoUI);
    if (notice) notice->SetCallback(Alive(this, [this] { FindOthers(); }));
}
