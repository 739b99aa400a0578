#include "game/features/boss-war/LeagueBossUIModel.h"

#include <network.pb.h>

#include "engine/Names.h"
#include "game/core/TimerMgr.h"
#include "game/features/alliance/LeagueModel.h"
#include "game/features/boss-war/LeagueBossReadyModel.h"
#include "game/net/NetAPIDef.h"
#include "game/net/Request.h"
#include "game/tables/AllianceRows.h"
#include "game/tables/TableDataMgr.h"

using namespace GameProto;

namespace {

struct State : Owner {
    int32_t refreshTime = 0;  // id of a timer
    Request request;
};
PerGame<State> S;

struct Player {
    std::vector<LeagueBossItemData> bosses;
    int32_t chosenLevel = 0;
    bool showTip = true;
    int64_t roundEnd = 0;
};
PerGame<Player, engine::Ends::WithPlayer> P;

void Init(const Alliance_boss_level_data& ladder)
{
    State& s = S();
    Player& p = P();
    TimerMgr::CloseOneTimer(s.refreshTime);
    constexpr int32_t grace = 10;  // seconds to wait until the server has certainly begun the new round
    const int64_t now = TimerMgr::GetSeconds(), end = int64_t(ladder.refresh_time());
    s.refreshTime =
        TimerMgr::OpenOneTimerWithSecond(float(end - now + grace), Alive(&s, LeagueBossUIModel::LoadServerData));
    // A new round has begun, perhaps while the game was closed, or an alliance has accepted the player.
    if (p.roundEnd < std::min(now, end)) p.showTip = true;
    p.roundEnd = end;

    std::vector<LeagueBossItemData>& bosses = p.bosses;
    bosses.clear();
    bool hasLiving = false;
    for (const BossLevelData* row : TableDataMgr::GetAllBossLevelDatas()) {
        LeagueBossItemData& boss = bosses.emplace_back();
        boss.bossLevelData = row;
        boss.data = TableDataMgr::GetSingleBossAttributesData(row->bossId);
        auto known = std::ranges::find(ladder.level_list(), uint32_t(row->id), &Boss_level_data::level);
        if (known == ladder.level_list().end()) continue;
        boss.life = known->total_hd() ? float(known->cur_hd()) / float(known->total_hd()) : 0;
        if (known->is_dead()) {
            boss.state = BossState::Dead;
            continue;
        }
        if (int32_t(bosses.size()) > LeagueModel::MaxBossLevel()) continue;
        boss.state = hasLiving ? BossState::Waiting : BossState::Attacking;
        hasLiving = true;
    }
}

}  // namespace

void LeagueBossUIModel::LoadServerData()
{
    if (!LeagueModel::LeaguePlayer()) return;
    Alliance_boss_level_event event;
    event.set_type(ACT_BOSS_LEVEL_TYPE_GET_DATA);
    auto answered = [](const Alliance_boss_level_response& reply, Outcome outcome) {
        if (outcome != Outcome::Yes || reply.status() != GAME_COMMON_STATUS_SUCCESS) return;
        Init(reply.data());
        LeagueBossReadyModel::LoadDataFromServer(reply);
        Event_NewDataCome().Raise();
    };
    S().request.Send(&S(), NetAPIDef::eCTS_ALLIANCE_LEVEL_BOSS, &event, answered);
}

const std::vector<LeagueBossItemData>& LeagueBossUIModel::AllLeagueBossItemDataList() { return P().bosses; }
int32_t LeagueBossUIModel::RefreshTime() { return S().refreshTime; }

int32_t LeagueBossUIModel::GetIsAttackingBoss()
{
    auto living =
        std::ranges::find_if(P().bosses, [](const LeagueBossItemData& boss) { return boss.state != BossState::Dead; });
    return int32_t(std::min<ptrdiff_t>(living - P().bosses.begin(), std::ssize(P().bosses) - 1));
}

int32_t LeagueBossUIModel::UIItemIndex() { return P().chosenLevel; }
void LeagueBossUIModel::SetUIItemIndex(int32_t level) { P().chosenLevel = level; }

const LeagueBossItemData* LeagueBossUIModel::Chosen()
{
    auto chosen = std::ranges::find(P().bosses, P().chosenLevel,
                                    [](const LeagueBossItemData& boss) { return boss.bossLevelData->id; });
    return chosen == P().bosses.end() ? nullptr : &*chosen;
}

bool LeagueBossUIModel::ShowTip() { return P().showTip; }
void LeagueBossUIModel::SetShowTip(bool show) { P().showTip = show; }
int64_t LeagueBossUIModel::RoundEnd() { return P().roundEnd; }
void LeagueBossUIModel::SetRoundEnd(int64_t time) { P().roundEnd = time; }
