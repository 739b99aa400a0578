#include "game/features/raids/PlunderArenaUIModel.h"

#include <network.pb.h>

#include "engine/Names.h"
#include "game/audio/SoundMgr.h"
#include "game/core/Debug.h"
#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/core/TimerMgr.h"
#include "game/features/boss-war/LeagueWarModel.h"
#include "game/features/boss-war/WorldWarMgr.h"
#include "game/features/raids/OpponentSearch.h"
#include "game/features/raids/PlunderInProgressModel.h"
#include "game/features/raids/PlunderUIModel.h"
#include "game/features/raids/RaidPrivileges.h"
#include "game/features/rankings/LeaderboardModel.h"
#include "game/net/NetAPIDef.h"
#include "game/net/Request.h"
#include "game/purse/PlayerModel.h"
#include "game/purse/ShopWindow.h"
#include "game/tables/ConstValueMgr.h"

using namespace GameProto;

namespace {

// Seconds until the next request when the answer was lost, or tells of a week that is over.
constexpr int32_t REREQUEST_SEASON_TIME = 10;

struct State : Owner {
    int32_t weeklyArenaTimer = 0;
    int32_t leaderboardTimer = 0;
    Request request, ranking, trophies;
    OpponentSearch search;
};
PerGame<State> S;

struct Player {
    bool isLoaded = false;
    PLUNDER_RANK_STATUS status = PLUNDER_RANK_STATUS_NULL;
    std::vector<PlunderArenaUIModel::Reward> rewards;
    std::vector<PlunderArenaUIModel::Leader> leaders;
};
PerGame<Player, engine::Ends::WithPlayer> P;

// Loads the ranking again in a minute. If the player is not on his island then, this waits another minute.
void RefreshLeaderboardLater()
{
    constexpr float RANK_REFRESH_TIME = 60;
    State& s = S();
    TimerMgr::CloseOneTimer(s.leaderboardTimer);
    s.leaderboardTimer = TimerMgr::OpenOneTimerWithSecond(
        RANK_REFRESH_TIME, [] { OnIsland() ? PlunderArenaUIModel::RequestLeaderboard() : RefreshLeaderboardLater(); });
}

void Read(const Plunder_rank& week)
{
    State& s = S();
    Player& p = P();
    Debug::LogFormat("获取掠夺周赛数据奖励数据:{0}", week.reward_list_size());
    p.status = week.status();
    p.rewards.clear();
    for (const Plunder_rank_reward& sent : week.reward_list()) {
        PlunderArenaUIModel::Reward reward{int32_t(sent.reward_id()), {}};
        for (const Common_item& item : sent.data_list()) reward.items.emplace_back(item);
        p.rewards.push_back(std::move(reward));
    }
    p.leaders.clear();
    for (const Rank_info& leader : week.info_list()) {
        p.leaders.push_back(
            {leader.has_player_data() ? leader.player_data().name() : "********", int32_t(leader.score())});
    }
    int64_t left = int64_t(week.rank_time()) - TimerMgr::GetSeconds();
    if (p.status != PLUNDER_RANK_STATUS_NULL) {
        s.weeklyArenaTimer = TimerMgr::OpenOneTimerWithSecond(float(left >= 1 ? left + 1 : REREQUEST_SEASON_TIME),
                                                              PlunderArenaUIModel::InitDataFormServer);
    }
    PlunderArenaUIModel::Event_PlunderStatusChange().Raise();
    PlunderArenaUIModel::RequestLeaderboard();
}

// ---- duels

bool CanPay() { return PlayerData::CurrentGem() >= PlunderArenaUIModel::ChallengeCost(); }

void EnterPlunderinProgress(const Plunder_response& found, Outcome outcome)
{
    if (outcome == Outcome::Lost || !PlunderInProgressModel::CheckOpponentAvailable(found)) return;
    if (!CanPay()) return ShopWindow::Open(ShopTag::CommonShop);  // the player has spent his gems during the search
    RaidPrivileges::BreakTheShield();
    PlayerModel::ChangePlayerDataSendServer(MATERIAL_DIAMOND, ECMT_BUY_LEVEL_TIME,
                                            -PlunderArenaUIModel::ChallengeCost());
    PlunderInProgressModel::ParseFromProtobuffData(found);
    WorldWarMgr::InitPlunderChallenge();
    LeagueWarModel::StartPlunderBossWar(PlunderUIModel::BattleLineUpList(), PlunderInProgressModel::EnemyList(),
                                        PlunderInProgressModel::EnemyBonuses());
    SoundMgr::PlayPlunderBGM();
}

void StartPlunder(int32_t player)
{
    if (!PlunderArenaUIModel::CanBeginDuel()) return;  // a raid may begin while the opponent's card is open
    if (!PlunderUIModel::CheckHasAttackers()) return;
    if (!CanPay()) return ShopWindow::Open(ShopTag::CommonShop);
    Plunder_event event;
    event.set_operate(PLUNDER_OPERATE_PK);
    event.set_enemy_id(uint32_t(player));
    event.mutable_check_data()->set_ai_flag(true);  // always true here, also for a player
    S().search.Send(&S(), event, EnterPlunderinProgress);
}

}  // namespace

void PlunderArenaUIModel::InitDataFormServer()
{
    auto answered = [](const Plunder_rank_response& reply, Outcome outcome) {
        P().isLoaded = outcome != Outcome::Lost && reply.has_week();
        if (outcome == Outcome::Lost) {
            S().weeklyArenaTimer = TimerMgr::OpenOneTimerWithSecond(REREQUEST_SEASON_TIME, InitDataFormServer);
            return Debug::Log("Plunder", "获取掠夺赛季信息为空");
        }
        P().isLoaded ? Read(reply.week()) : Debug::Log("Plunder", "获取掠夺周赛信息为空");
        if (!reply.has_day()) Debug::Log("Plunder", "获取掠夺日赛信息为空");
    };
    TimerMgr::CloseOneTimer(S().weeklyArenaTimer);
    S().request.Send(&S(), NetAPIDef::eCTS_PLUNDER_RANK_EVENT, nullptr, answered);
}

void PlunderArenaUIModel::RequestLeaderboard()
{
    if (P().status == PLUNDER_RANK_STATUS_NULL) return;
    RefreshLeaderboardLater();
    State& s = S();
    Rank_event event;
    event.set_type(RANK_TYPE_PLUNDER);
    auto answered = [](const Rank_response& reply, Outcome outcome) {
        if (outcome != Outcome::Yes || reply.status() != GAME_COMMON_STATUS_SUCCESS) return;
        Debug::LogFormat("获取掠夺周赛数据排行数据:{0}", reply.data().info_size());
        LeaderboardModel::GetRankChange(RANK_TYPE_PLUNDER, reply);
        Event_PlunderStatusChange().Raise();
    };
    s.ranking.Send(&s, NetAPIDef::eCTS_RANK_REQUEST_RANK_EVENT, &event, answered);
}

bool PlunderArenaUIModel::IsLoaded() { return P().isLoaded; }
bool PlunderArenaUIModel::IsOpen() { return P().status == PLUNDER_RANK_STATUS_OPEN; }
float PlunderArenaUIModel::WeekTime()
{
    int32_t timer = S().weeklyArenaTimer;
    return TimerMgr::IsTimerOpen(timer) ? TimerMgr::GetRemainTimeToFloat(timer) : 0;
}
const std::vector<PlunderArenaUIModel::Reward>& PlunderArenaUIModel::Rewards() { return P().rewards; }
const std::vector<PlunderArenaUIModel::Leader>& PlunderArenaUIModel::LastLeaders() { return P().leaders; }

void PlunderArenaUIModel::RequestTrophies(TrophiesTold told)
{
    Plunder_event event;
    event.set_operate(PLUNDER_OPERATE_GET_TROPHY);
    auto answered = [told = std::move(told)](const Plunder_response& reply, Outcome) {
        if (reply.state() != PLUNDER_WAR_STATE_SUCCESS) return;
        const int32_t before = PlayerData::TrophyCount();
        PlayerModel::UpdateTrophyMount(int32_t(reply.trophy()));
        const Plunder_Week_Data& week = reply.last_week_data();
        told(before, week.is_display() ? std::optional(int32_t(week.trophy())) : std::nullopt);
    };
    S().trophies.Send(&S(), NetAPIDef::eCTS_PLUNDER_EVENT, &event, std::move(answered));
}

void PlunderArenaUIModel::ReportWeekShown()
{
    Plunder_event event;
    event.set_operate(PLUNDER_OPERATE_DISPLAY);
    NetMgr::Send(NetAPIDef::eCTS_PLUNDER_EVENT, &event);
}

bool PlunderArenaUIModel::HasUnlockedDuels()
{
    constexpr int32_t vipLevel = 3, trophies = 2500;
    return PlayerData::VipLevel() >= vipLevel || PlayerData::TrophyCount() >= trophies;
}

bool PlunderArenaUIModel::CanBeChallenged(const LeaderboardData& other)
{
    LeaderboardModel::Entry mine = LeaderboardModel::MyRankData(RANK_TYPE_PLUNDER);
    bool hasPlace = mine && mine->actualRanking >= 0;
    return !other.IsMine() && (!hasPlace || other.actualRanking < mine->actualRanking);
}

int32_t PlunderArenaUIModel::ChallengeCost() { return ConstValueMgr::Constant(1404); }
bool PlunderArenaUIModel::CanBeginDuel()
{
    return OnIsland() && !WorldWarMgr::IsOpen() && !PlunderUIModel::IsSearching();
}

void PlunderArenaUIModel::PlunderBattleStart(int32_t player)
{
    PlunderUIModel::AskBeforeFight([player] { StartPlunder(player); }, false);
}
