#include "game/features/rankings/LeaderboardModel.h"

#include <network.pb.h>

#include "engine/Names.h"
#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/core/TimerMgr.h"
#include "game/core/TimeUtil.h"
#include "game/features/alliance/LeagueModel.h"
#include "game/net/NetAPIDef.h"
#include "game/net/Request.h"
#include "game/storage/LocalCache.h"
#include "game/storage/PlayerProfile.h"

using namespace GameProto;
using Entry = LeaderboardModel::Entry;

namespace {

constexpr int32_t REFRESH_TIME = 3600;  // seconds
constexpr int32_t INIT_RANK = -1;

// Where a ranking's previous ranks are stored: `table` has those of all listed players, and `ownColumn` of the table
// player_rank has the player's own, which is set only for raids.
struct RankTable {
    RANK_TYPE type;
    const char *table, *ownColumn;
};
constexpr RankTable rankTables[] = {{RANK_TYPE_MONSTER, "monster_rank_data", "monster_rank"},
                                    {RANK_TYPE_TASK, "task_rank_data", "task_rank"},
                                    {RANK_TYPE_SIGN, "handbook_rank_data", "handbook_rank"},
                                    {RANK_TYPE_LEVEL, "level_rank_data", "level_rank"},
                                    {RANK_TYPE_PLUNDER, "plunder_rank_data", "plunder_rank"}};

struct Ranking {
    std::vector<Entry> list;
    Entry mine;
    std::vector<LastRankData> last;
    int32_t myLast = INIT_RANK;
    bool isLoaded = false;
    Request request;
};

struct State : Owner {
    int32_t refreshTimer = 0;

    State()
    {
        // The player's own row shows what these change. The delay is for their reports, which follow the events.
        auto askSoon = [](auto&&...) {
            if (OnIsland()) TimerMgr::OpenOneTimerWithSecond(1, LeaderboardModel::RequestAllRankData);
        };
        PlayerData::Event_LevelChanged().Add(this, askSoon);
        PlayerData::Event_VIPLevelChange().Add(this, askSoon);
        PlayerData::Event_UserNameChange().Add(this, askSoon);
        PlayerData::Event_AvatarDataChanged().Add(this, askSoon);
        LeagueModel::Event_JoinLeagueSuccess().Add(this, askSoon);
        LeagueModel::Event_CreateLeagueSuccess().Add(this, askSoon);
        PlayerData::Event_LeagueIDChenged().Add(this, [askSoon](int32_t id) {
            if (!id) askSoon();  // the player has left
        });
    }
};
PerGame<State> S;

struct Player {
    std::map<RANK_TYPE, Ranking> rankings;
    bool areSaved = true;  // false if the previous ranks have changed since they were last stored
};
PerGame<Player, engine::Ends::WithPlayer> P;

// Adds a player named "********" if the server sent no data about the player.
std::shared_ptr<const Rank_info> FillInAnonymous(Rank_info info)
{
    if (!info.has_player_data()) *info.mutable_player_data() = GlobalVariable::GetGPPlayerData();
    return std::make_shared<const Rank_info>(std::move(info));
}

LastRankData* LastOf(Ranking& ranking, int32_t user)
{
    auto found = std::ranges::find(ranking.last, user, &LastRankData::userID);
    return found == ranking.last.end() ? nullptr : &*found;
}

Entry MakeEntry(std::shared_ptr<const Rank_info> info, int32_t place, int32_t rank)
{
    return std::make_shared<LeaderboardData>(
        LeaderboardData{.info = std::move(info), .actualRanking = place, .displayRanking = rank});
}

// How many places a player has gained since the last ranking. Returns `ofNewcomers` for players who were not in it.
int32_t ChangeOf(Ranking& ranking, const LeaderboardData& entry, int32_t ofNewcomers)
{
    if (entry.displayRanking < 1) return 0;  // the player has no rank
    const LastRankData* last = LastOf(ranking, entry.UserID());
    return last && last->rankIndex > 0 ? last->rankIndex - entry.displayRanking : ofNewcomers;
}

void UpdateLastRankData(Ranking& ranking, const LeaderboardData& entry)
{
    LastRankData* last = LastOf(ranking, entry.UserID());
    if (!last) last = &ranking.last.emplace_back(LastRankData{entry.UserID()});
    last->rankIndex = entry.displayRanking;
}

void TakePlaceOf(LeaderboardData& entry, const LeaderboardData& other)
{
    entry.actualRanking = other.actualRanking;
    entry.displayRanking = other.displayRanking;
}

// Puts the player's own entry before all others with the same score.
void PutMeFirst(Ranking& ranking)
{
    LeaderboardData& mine = *ranking.mine;
    auto isSame = [&](const Entry& one) { return one->info->score() == mine.info->score(); };
    auto first = std::ranges::find_if(ranking.list, isSame);
    if (first != ranking.list.end()) {
        LeaderboardData before = **first;
        TakePlaceOf(**first, mine);
        TakePlaceOf(mine, before);
    }
    // The list can contain another copy of the player's entry.
    for (const Entry& one : ranking.list) {
        if (one->IsMine()) TakePlaceOf(*one, mine);
    }
}

void GetRankData(RANK_TYPE type, const Rank_response& reply)
{
    Ranking& ranking = P().rankings[type];
    auto& list = ranking.list;
    list.clear();
    Rank_info me = reply.my_info();
    me.set_user_id(uint32_t(PlayerData::UserID()));
    Entry mine = ranking.mine = MakeEntry(FillInAnonymous(std::move(me)), reply.my_rank(), reply.my_rank());
    mine->rankingChange = ChangeOf(ranking, *mine, 0);

    int32_t rank = 0;  // equal scores share one
    bool isListed = false;
    for (const Rank_info& info : reply.data().info()) {
        if (list.empty() || list.back()->info->score() != info.score()) rank++;
        list.push_back(MakeEntry(FillInAnonymous(info), int32_t(list.size()) + 1, rank));
        if (!list.back()->IsMine()) continue;
        TakePlaceOf(*mine, *list.back());
        isListed = true;
    }
    if (list.empty()) {
        list.push_back(mine);
        UpdateLastRankData(ranking, *mine);
    } else {
        bool isLeftOut = !isListed && mine->info->score() >= list.back()->info->score();
        if (isLeftOut) {
            mine->actualRanking = int32_t(list.size()) + 1;
            mine->displayRanking = rank;
            list.push_back(mine);
        }
        PutMeFirst(ranking);
        for (const Entry& one : list) {
            // A player who is new in the list counts as having risen from rank 100.
            one->rankingChange = ChangeOf(ranking, *one, LeaderboardModel::MAX_PLAYER_COUNT - one->displayRanking);
            UpdateLastRankData(ranking, *one);
            if (one->IsMine()) mine->rankingChange = one->rankingChange;
        }
    }
    constexpr size_t longest = LeaderboardModel::MAX_PLAYER_COUNT;
    if (list.size() > longest) list.erase(list.begin() + longest);
    std::ranges::stable_sort(list, {}, [](const Entry& one) { return one->actualRanking; });
    ranking.isLoaded = true;
    P().areSaved = false;
    LeaderboardModel::Event_RefreshRank().Raise(type);
}

// Requests follow an hourly schedule, which began with this device's first request and survives restarts.
int32_t SecondsToNextRefresh()
{
    int64_t now = TimerMgr::GetSeconds(), due = PlayerProfile::LoadLeaderboardStamp();
    if (due > now) return int32_t(due - now);
    int32_t wait = due ? REFRESH_TIME - int32_t((now - due) % REFRESH_TIME) : REFRESH_TIME;
    PlayerProfile::SaveLeaderboardStamp(now + wait);
    return wait;
}

}  // namespace

int32_t LeaderboardData::UserID() const { return int32_t(info->user_id()); }
bool LeaderboardData::IsMine() const { return UserID() == PlayerData::UserID(); }

// ---- storage

void LeaderboardModel::InitDataFromServer()
{
    P().areSaved = true;
    engine::SqlTable own = LocalCache::LoadTable("player_rank");
    for (const auto& [type, table, ownColumn] : rankTables) {
        Ranking& ranking = P().rankings[type];
        ranking.mine = nullptr;
        ranking.isLoaded = false;
        ranking.last.clear();
        for (const auto& row : LocalCache::LoadTable(table)) {
            ranking.last.push_back({row["user_id"].Int(), row["value"].Int()});
        }
        ranking.myLast = own.Size() ? own[0][ownColumn].Int() : INIT_RANK;
    }
    RequestAllRankData();
}

void LeaderboardModel::SaveRankData()
{
    if (std::exchange(P().areSaved, true)) return;
    engine::Database& store = LocalCache::Store();
    for (const auto& [type, table, ownColumn] : rankTables) {
        store.Execute(Format("DELETE FROM {0}", table));
        for (const LastRankData& last : P().rankings[type].last) {
            store.Run(Format("REPLACE INTO {0} VALUES (?, ?)", table), last.userID, last.rankIndex);
        }
    }
    auto& all = P().rankings;
    store.Run("REPLACE INTO player_rank VALUES (1, ?, ?, ?, ?, ?)", all[RANK_TYPE_MONSTER].myLast,
              all[RANK_TYPE_TASK].myLast, all[RANK_TYPE_SIGN].myLast, all[RANK_TYPE_LEVEL].myLast,
              all[RANK_TYPE_PLUNDER].myLast);
}

// ---- from the server

void LeaderboardModel::RequestAllRankData()
{
    for (RANK_TYPE type : {RANK_TYPE_MONSTER, RANK_TYPE_TASK, RANK_TYPE_SIGN, RANK_TYPE_LEVEL, RANK_TYPE_ALLIANCE}) {
        RequestRankData(type);
    }
    State& s = S();
    if (TimerMgr::IsTimerOpen(s.refreshTimer)) TimerMgr::CloseOneTimer(s.refreshTimer);
    s.refreshTimer = TimerMgr::OpenOneTimerWithSecond(float(SecondsToNextRefresh()), RequestAllRankData);
}

void LeaderboardModel::RequestRankData(RANK_TYPE type)
{
    if (type == RANK_TYPE_PLUNDER) return;  // the raid arena requests this one
    Rank_event event;
    event.set_type(type);
    auto answered = [type](const Rank_response& reply, Outcome outcome) {
        const RANK_TYPE named = reply.data().type();  // null if the server has left it out
        if (outcome == Outcome::Yes) GetRankData(named == RANK_TYPE_NULL ? type : named, reply);
    };
    P().rankings[type].request.Send(&S(), NetAPIDef::eCTS_RANK_REQUEST_RANK_EVENT, &event, answered);
}

void LeaderboardModel::GetRankChange(RANK_TYPE type, const Rank_response& reply)
{
    Ranking& ranking = P().rankings[type];
    const auto& listed = reply.data().info();
    const std::vector<LastRankData> before = std::exchange(ranking.last, {});
    auto user = [](const Rank_info& info) { return int32_t(info.user_id()); };
    bool isUnchanged = std::ranges::equal(before, listed, {}, &LastRankData::userID, user);

    ranking.mine = MakeEntry(FillInAnonymous(reply.my_info()), reply.my_rank(), 0);
    ranking.myLast = reply.my_rank();
    P().areSaved = false;
    ranking.list.clear();
    for (int32_t place = 0; place < listed.size(); place++) {
        auto entry = MakeEntry(FillInAnonymous(listed[place]), place, place);
        auto last = std::ranges::find(before, entry->UserID(), &LastRankData::userID);
        if (last != before.end()) {
            // If the order has not changed, each player keeps the previous change of rank, which is in rankIndex here.
            entry->rankingChange = isUnchanged ? last->rankIndex : int32_t(last - before.begin()) - place;
        }
        ranking.last.push_back({entry->UserID(), entry->rankingChange});
        if (entry->IsMine()) ranking.mine = entry;
        ranking.list.push_back(std::move(entry));
    }
}

// ---- for panels

const std::vector<Entry>& LeaderboardModel::RankDic(RANK_TYPE type) { return P().rankings[type].list; }
Entry LeaderboardModel::MyRankData(RANK_TYPE type) { return P().rankings[type].mine; }
bool LeaderboardModel::InitFinish(RANK_TYPE type) { return P().rankings[type].isLoaded; }

int32_t LeaderboardModel::GetCurrentRank(RANK_TYPE type)
{
    Entry mine = MyRankData(type);
    return mine ? mine->displayRanking : 0;
}

std::string LeaderboardModel::GetCountDownTime()
{
    int32_t timer = S().refreshTimer;
    return TimeUtil::ConvertSecondsToDateTimeString(TimerMgr::IsTimerOpen(timer) ? TimerMgr::GetRemainTimeToInt(timer)
                                                                                 : 0);
}
