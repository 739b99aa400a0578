#include "game/features/boss-war/AllianceDamageRankingModel.h"

#include <network.pb.h>

#include "engine/Names.h"
#include "game/core/TimerMgr.h"
#include "game/features/alliance/LeagueModel.h"
#include "game/net/NetAPIDef.h"
#include "game/net/Request.h"
#include "game/tables/AllianceRows.h"
#include "game/tables/TableDataMgr.h"

using namespace GameProto;
using enum NetAPIDef::Id;
using Ranking = AllianceDamageRankingModel::Ranking;

namespace {

struct State : Owner {
    int32_t allianceRankEndTimer = 0;  // id of a timer
};
PerGame<State> S;

struct Player {
    std::map<int32_t, Ranking> bosses;
    Ranking alliances;
};
PerGame<Player, engine::Ends::WithPlayer> P;

// Sorts by damage, the highest first, and keeps only the places that have a reward. Without a rankID, all rows count.
template <class Row>
Ranking Ranked(Ranking all, const std::vector<const Row*>& rows, std::optional<int32_t> rankID = {})
{
    std::ranges::stable_sort(all, std::greater(), &AllianceDamageRankingItemData::hurtValue);
    Ranking ranked;
    for (AllianceDamageRankingItemData& one : all) {
        one.index = int32_t(ranked.size()) + 1;
        auto row = std::ranges::find_if(rows, [&](const Row* row) {
            return (!rankID || row->rankID == rankID) && row->range.size() == 2 && row->range[0] <= one.index &&
                   one.index <= row->range[1];
        });
        if (row == rows.end()) break;
        for (const Item& item : ItemsOf((*row)->reward1)) one.rewardList.emplace_back(item.id, item.count);
        ranked.push_back(std::move(one));
    }
    return ranked;
}

void ShowAttacks(int32_t bossLevel, const Alliance_boss_level_response& reply)
{
    Ranking all;
    for (const Attack_boss_data& attacks : reply.attack_list()) {
        AllianceDamageRankingItemData& one = all.emplace_back();
        one.hurtValue = int64_t(attacks.attack_value());
        const LeaguePlayerData* member = LeagueModel::IsAllianceMember(int32_t(attacks.user_id()));
        // The reply contains no names. A player who has left the alliance is shown by his id.
        one.name = member ? member->userName : std::to_string(attacks.user_id());
        if (!member) continue;
        one.avatarAndFrame = member->avatarIcon;
        one.avatarUrl = member->avatarUrl;
    }
    const BossLevelData* level = TableDataMgr::GetSingleBossLevelData(bossLevel);
    P().bosses[bossLevel] =
        Ranked(std::move(all), TableDataMgr::GetAllLeagueBossRankDatas(), level ? level->rankRewardID : 0);
    AllianceDamageRankingModel::Event_AllianceDamageRankRefresh().Raise(bossLevel);
}

void ShowAlliances(const Alliance_rank_response& reply)
{
    State& s = S();
    TimerMgr::CloseOneTimer(s.allianceRankEndTimer);
    s.allianceRankEndTimer =
        TimerMgr::OpenOneTimerWithSecond(float(int64_t(reply.settlement_time()) - TimerMgr::GetSeconds()), {});
    Ranking all;
    for (const Alliance_rank_item& alliance : reply.data()) {
        AllianceDamageRankingItemData& one = all.emplace_back();
        one.name = alliance.allnc_name();
        one.allncIcon = int32_t(alliance.allnc_icon());
        one.hurtValue = int64_t(alliance.score());
    }
    P().alliances = Ranked(std::move(all), TableDataMgr::GetAllLeagueRankDatas());
    AllianceDamageRankingModel::Event_AllianceDamageRankRefresh().Raise(-1);
}

}  // namespace

void AllianceDamageRankingModel::RequestPlayerDamageRankData(int32_t bossLevel)
{
    Alliance_boss_level_event event;
    event.set_type(ACT_BOSS_LEVEL_TYPE_RANK);
    event.set_attack_level(uint32_t(bossLevel));
    auto answered = [bossLevel](const Alliance_boss_level_response& reply, Outcome outcome) {
        if (outcome == Outcome::Yes) ShowAttacks(bossLevel, reply);
    };
    // A new request each time, because the player may open the ranking of another boss before this answer comes.
    Request().Send(&S(), eCTS_ALLIANCE_LEVEL_BOSS, &event, answered);
}

void AllianceDamageRankingModel::RequestAllianceDamageRankData()
{
    auto answered = [](const Alliance_rank_response& reply, Outcome outcome) {
        if (outcome == Outcome::Yes) ShowAlliances(reply);
    };
    Request().Send(&S(), eCTS_RANK_REQUEST_ALLIANCE_RANK, nullptr, answered);
}

const Ranking& AllianceDamageRankingModel::PlayerDamageRank(int32_t bossLevel) { return P().bosses[bossLevel]; }
const Ranking& AllianceDamageRankingModel::AlliaceDamageRankList() { return P().alliances; }
int32_t AllianceDamageRankingModel::AllianceRankEndTimer() { return S().allianceRankEndTimer; }
