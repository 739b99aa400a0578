#include <network.pb.h>

#include "engine/assets/Record.h"
#include "engine/core/Random.h"
#include "game/features/raids/PlunderDailyRewardModel.h"
#include "game/features/raids/PlunderUIModel.h"
#include "game/features/squads/LineUpPower.h"
#include "game/features/squads/RaidRules.h"
#include "game/net/NetAPIDef.h"
#include "game/purse/ComUtil.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/RaidRows.h"
#include "game/tables/TableDataMgr.h"
#include "server/Desk.h"
#include "server/desks/Alliances.h"
#include "server/desks/Letters.h"
#include "server/desks/Raids.h"
#include "server/FirstIsland.h"
#include "server/Neighbours.h"
#include "server/SavedGame.h"
#include "server/SavedIsland.h"
#include "server/SavedLists.h"

using namespace GameProto;
using namespace saved_island;
using google::protobuf::RepeatedPtrField;
using enum NetAPIDef::Id;

namespace {

constexpr int64_t hour = 3600, day = 24 * hour;
constexpr int longestHistory = 10;
constexpr uint64_t arenaLetter = 28400111;
constexpr int32_t arena = 1;  // the rankID of its rewards

// What the server remembers of a player as a raider.
struct Raider {
    int32_t streak = 0;  // raids won in a row
    int64_t today = 0;   // the day to which the next three values belong
    int32_t wins = 0, visitors = 0;
    std::vector<int32_t> stages;  // the day's rewards that have been taken
    int64_t week = 0;             // the arena's week in which the player was last here
    int32_t weekEnd = 0;          // the trophies at the end of the week before
    int32_t lastWeek = -1;        // the trophies before the weekly loss, until the player has been shown it; else -1
    std::vector<uint32_t> met;    // opponents that the player has met, the latest last
    std::vector<uint32_t> open;   // opponents whom the player may still raid: several, because an answer may get lost
    uint32_t enemy = 0;           // the opponent of the last raid that was settled
    std::string verdict;          // the answer about that raid, which is repeated if the client asks again

    bool MayRaid(uint32_t id) const { return std::ranges::find(open, id) != open.end(); }
};
RECORD(Raider, streak, today, wins, visitors, stages, week, weekEnd, lastWeek, met, open, enemy)

const ServerRules& GetServerRules() { return Neighbours::GetServerRules(); }

uint32_t Trophies(const Login_data& game) { return game.essential_data().trophy(); }

RepeatedPtrField<Common_item> RewardsOf(const RankRewardData& row)
{
    RepeatedPtrField<Common_item> rewards;
    for (const auto* item : {&row.reward1, &row.reward2, &row.reward3}) {
        if (item->size() != 2) continue;
        Common_item& one = *rewards.Add();
        one.set_id(uint32_t((*item)[0]));
        one.set_count(uint32_t((*item)[1]));
    }
    return rewards;
}

// Sends a letter with the day's rewards that the player has won, but not taken.
void SendLeftStages(Visit& visit, const Raider& raider)
{
    RepeatedPtrField<Common_item> rewards;
    for (const PlunderRewardData* row : TableDataMgr::GetAllPlunderRewardDatas()) {
        if (raider.wins < row->num || std::ranges::count(raider.stages, row->id)) continue;
        for (const CommonRewardData& reward : PlunderDailyRewardModel::GetPlunderStageReward(row->id)) {
            Common_item& item = EntryOf(rewards, uint32_t(reward.rewardID));
            item.set_count(item.count() + uint32_t(reward.rewardCount));
        }
    }
    if (!rewards.empty()) letters::Send(visit, visit.user, letters::leftGifts, rewards);
}

// Sends a letter with the arena's reward for the player's place at the end of the week.
void RewardTheWeek(Visit& visit)
{
    const int64_t lastWeek = visit.now - GetServerRules().days * day;
    auto isAhead = [&](const Neighbour& one) { return one.TrophiesAt(lastWeek) > int32_t(Trophies(visit.game)); };
    auto place = int32_t(std::ranges::count_if(Neighbours::All(), isAhead)) + 1;
    if (Trophies(visit.game) == 0) return;
    for (const RankRewardData* row : TableDataMgr::GetAllRankRewardDatas()) {
        bool isHis = row->rankID == arena && row->range.size() == 2 && row->range[0] <= place && place <= row->range[1];
        if (isHis) return letters::Send(visit, visit.user, arenaLetter, RewardsOf(*row));
    }
}

// At the beginning of a week, players above the lowest grade lose some of their trophies.
void BeginWeek(Visit& visit, Raider& raider, int64_t week)
{
    Login_data& game = visit.game;
    bool isFirst = raider.week == 0;
    raider.week = week;
    raider.weekEnd = int32_t(Trophies(game));
    if (!isFirst) RewardTheWeek(visit);
    const RankData* grade = RaidRules::GetSingleRankInfoTableDataForScore(int32_t(Trophies(game)));
    const RankData* next = grade ? TableDataMgr::GetSingleRankData(grade->dropSegment) : nullptr;
    if (isFirst || !next || next->id >= grade->id) return;
    raider.lastWeek = int32_t(Trophies(game));
    game.mutable_essential_data()->set_trophy(uint32_t(next->needScore));
}

int64_t ThisWeek(const Visit& visit) { return visit.now / (GetServerRules().days * day); }

Raider RecordOf(Visit& visit)
{
    auto stored =
        visit.database.Query("SELECT raider, verdict FROM raiders WHERE user = @user", {{"@user", visit.user}});
    if (!stored.Size()) return {};
    Raider raider = engine::FromJson<Raider>(stored[0][0].Text());
    raider.verdict = stored[0][1].Text();
    // Older records have the opponent of an open raid in `enemy`, without a verdict.
    if (raider.verdict.empty() && raider.enemy) raider.open.push_back(std::exchange(raider.enemy, 0));
    return raider;
}

// Calls `work` with the player's record as a raider, and stores the record afterwards.
template <class Work>
void WithRaider(Visit& visit, Work work)
{
    Raider raider = RecordOf(visit);
    if (raider.today != visit.now / day) {
        SendLeftStages(visit, raider);
        raider.today = visit.now / day;
        raider.wins = raider.visitors = 0;
        raider.stages.clear();
        visit.game.mutable_plunder_data()->set_free_count(uint32_t(GetServerRules().freeRaidsADay));
    }
    if (raider.week != ThisWeek(visit)) BeginWeek(visit, raider, ThisWeek(visit));
    work(raider);
    visit.database.Run("REPLACE INTO raiders (user, raider, verdict) VALUES (?, ?, ?)", visit.user,
                       engine::ToJson(raider), raider.verdict);
}

// ---- opponents

int64_t PowerOf(const Neighbour& raider)
{
    int64_t power = 0;
    for (int32_t id : raider.dragons) {
        const MonsterAttributesData* row = TableDataMgr::GetSingleMonsterAttributesData(id);
        power += row ? row->fightingValue : 0;
    }
    return power + power * raider.handbookBonus / 100000;
}

// The power of an opponent that suits the player's squad. It is lower unless the player has won the last raid.
int64_t TargetPower(const Login_data& game, const Raider& raider)
{
    Neighbour squad{.handbookBonus = int32_t(game.army_data().handbook_bonus())};
    for (const Monster_data& dragon : game.army_data().attack_army()) {
        squad.dragons.push_back(int32_t(dragon.identity().monster_id()));
    }
    return raider.streak ? PowerOf(squad) : PowerOf(squad) * 2 / 3;
}

// The opponent who is nearest in trophies and strength, has an island, is offline, was not met lately and is not in the
// player's alliance. Null when there is none.
const Neighbour* Match(Visit& visit, const Raider& raider)
{
    const Neighbour* best = nullptr;
    const int64_t targetPower = TargetPower(visit.game, raider);
    uint32_t alliance = visit.game.player_data().alliance_id();
    auto own = alliance ? alliances::Find(visit, alliance) : std::nullopt;
    auto distance = [&](const Neighbour& one) {
        return std::abs(one.TrophiesAt(visit.now) - int64_t(Trophies(visit.game))) +
               3 * std::abs(PowerOf(one) - targetPower);
    };
    // Few opponents are as good as a player with many trophies, so the same ones would come back at once.
    auto lately = std::min(raider.met.size(), size_t(GetServerRules().opponentsNotAgain) + Trophies(visit.game) / 100);
    for (const Neighbour& one : Neighbours::All()) {
        if (one.IsOnline(visit.now)) continue;
        bool wasMetLately =
            std::find(raider.met.end() - ptrdiff_t(lately), raider.met.end(), one.id) != raider.met.end();
        bool isFriend = own && std::ranges::count(own->user_list(), one.id, &Alliance_user_data::user_id);
        if (!one.map.empty() && !wasMetLately && !isFriend && (!best || distance(one) < distance(*best))) best = &one;
    }
    return best;
}

// The map of an opponent's island. For an opponent without a map, that of the one with the closest trophies.
const std::string& IslandOf(const Neighbour& one)
{
    if (!one.map.empty()) return one.map;
    auto distance = [&](const Neighbour& other) {
        return other.map.empty() ? INT32_MAX : std::abs(other.trophies - one.trophies);
    };
    return std::ranges::min_element(Neighbours::All(), {}, distance)->map;
}

void Append(std::vector<uint32_t>& list, uint32_t id, size_t longest = longestHistory)
{
    list.push_back(id);
    if (list.size() > longest) list.erase(list.begin());
}

Plunder_event_state Meet(Visit& visit, const Neighbour& one, Raider& raider, Plunder_response& answer)
{
    std::erase(raider.open, one.id);
    Append(raider.open, one.id);
    Append(raider.met, one.id, 14);  // too few opponents are as strong as the player for a longer list
    answer.set_dest_user_id(one.id);
    answer.set_level(uint32_t(one.level));
    answer.set_winning_streak(uint32_t(raider.streak));
    answer.set_handbook_bonus(uint32_t(one.handbookBonus));
    answer.mutable_rank_data()->set_trophy(uint32_t(one.TrophiesAt(visit.now)));
    *answer.mutable_player_data() = one.Shown();
    if (auto league = alliances::Find(visit, alliances::Of(visit, one.id)))
        *answer.mutable_allnc_tech() = league->black_tech();
    for (size_t i = 0; i < one.dragons.size(); i++) *answer.add_defense_army() = one.Dragon(i);
    *answer.mutable_grid() = FirstIsland(IslandOf(one)).grid();
    return PLUNDER_WAR_STATE_SUCCESS;
}

// The opponent of the tutorial's raid, in which newcomers cannot lose.
Neighbour TutorialOpponent()
{
    Neighbour opponent{.id = PlunderUIModel::TUTORIAL_ID, .name = "???", .avatar = 1, .frame = 100, .level = 1};
    opponent.map = GetServerRules().tutorialMap;
    opponent.dragons = GetServerRules().tutorialDragons;
    return opponent;
}

Plunder_event_state MeetTutorialOpponent(Visit& visit, Raider& raider, Plunder_response& answer)
{
    Meet(visit, TutorialOpponent(), raider, answer);
    return PLUNDER_WAR_STATE_MATCH_AI;
}

Plunder_event_state MeetAgain(Visit& visit, uint32_t enemy, Raider& raider, Plunder_response& answer)
{
    if (enemy == PlunderUIModel::TUTORIAL_ID) return MeetTutorialOpponent(visit, raider, answer);
    const Neighbour* one = Neighbours::Find(enemy);
    if (!one) return PLUNDER_WAR_STATE_FAILED;
    return one->IsOnline(visit.now) ? PLUNDER_WAR_STATE_ENEMY_ONLINE : Meet(visit, *one, raider, answer);
}

// ---- the result of a raid

int32_t ChangeOf(const Visit& visit, const Raider& raider, uint32_t id, int32_t stars)
{
    const Neighbour* enemy = Neighbours::Find(id);
    auto own = int32_t(Trophies(visit.game));
    return RaidRules::GetCupNumber({.trophies = own,
                                    .others = enemy ? enemy->TrophiesAt(visit.now) : own,
                                    .hasWon = stars > 0,
                                    .stars = stars,
                                    .winnings = raider.streak});
}

void Remember(Login_data& game, const Raider& raider, bool won, int32_t change, int64_t now)
{
    const Neighbour tutorialOpponent = TutorialOpponent();
    const Neighbour* enemy = Neighbours::Find(raider.enemy);
    if (!enemy) enemy = &tutorialOpponent;
    auto& raids = *game.mutable_game_data()->mutable_attack_data()->mutable_history_info();
    Plunder_history& raid = *raids.Add();
    raid.set_enemy_id(enemy->id);
    raid.set_trophy(uint32_t(enemy->TrophiesAt(now)));
    raid.set_win_flag(won);
    raid.set_trophy_change(change);
    raid.set_start_time(uint64_t(now));
    raid.set_level(uint32_t(enemy->level));
    *raid.mutable_player_data() = enemy->Shown();
    for (size_t i = 0; i < enemy->dragons.size(); i++) *raid.mutable_army_data()->add_defense_army() = enemy->Dragon(i);
    if (raids.size() > longestHistory) raids.erase(raids.begin());
    if (!won) return;
    // After a victory, no entry about this opponent offers another fight.
    auto markAsWon = [&](auto& all) {
        for (Plunder_history& one : all) {
            if (one.enemy_id() == enemy->id) one.set_win_flag(true);
        }
    };
    markAsWon(raids);
    markAsWon(*game.mutable_plunder_data()->mutable_history_list()->mutable_history_info());
}

Plunder_event_state Settle(Visit& visit, const Plunder_event& event, Raider& raider, Plunder_response& answer)
{
    if (!raider.MayRaid(event.enemy_id())) {
        if (!raider.enemy || event.enemy_id() != raider.enemy) return PLUNDER_WAR_STATE_FAILED;
        answer.ParseFromString(raider.verdict);
        return answer.state();
    }
    std::erase(raider.open, event.enemy_id());
    raider.enemy = event.enemy_id();
    auto stars = int32_t(std::min(event.check_data().star_level(), 3u));
    bool won = stars > 0;
    int32_t before = int32_t(Trophies(visit.game));
    int32_t after = std::max(before + ChangeOf(visit, raider, raider.enemy, stars), 0);
    visit.game.mutable_essential_data()->set_trophy(uint32_t(after));
    raider.streak = won ? raider.streak + 1 : 0;
    raider.wins += won;
    Remember(visit.game, raider, won, after - before, visit.now);
    const Neighbour* enemy = Neighbours::Find(raider.enemy);
    answer.set_state(PLUNDER_WAR_STATE_SUCCESS);
    answer.mutable_result_data()->set_star_level(uint32_t(stars));
    answer.mutable_result_data()->mutable_my_rank()->set_trophy(uint32_t(after));
    answer.mutable_result_data()->mutable_enemy_rank()->set_trophy(uint32_t(enemy ? enemy->TrophiesAt(visit.now) : 0));
    raider.verdict = answer.SerializeAsString();
    return PLUNDER_WAR_STATE_SUCCESS;
}

// Tells how many trophies the player would have after a defeat and after a full victory. This also ends the player's
// shield.
Plunder_event_state TellStakes(Visit& visit, const Raider& raider, uint32_t enemy, Plunder_response& answer)
{
    visit.game.mutable_plunder_data()->set_shield_break_time(0);
    for (int32_t stars : {0, 3}) {
        int32_t after = int32_t(Trophies(visit.game)) + ChangeOf(visit, raider, enemy, stars);
        answer.add_star_data()->set_my_trophy(std::max(after, 0));
    }
    return PLUNDER_WAR_STATE_SUCCESS;
}

Plunder_event_state TellTrophies(const Login_data& game, const Raider& raider, Plunder_response& answer)
{
    answer.set_trophy(Trophies(game));
    if (raider.lastWeek >= 0) {
        answer.mutable_last_week_data()->set_trophy(uint32_t(raider.lastWeek));
        answer.mutable_last_week_data()->set_is_display(true);
    }
    return PLUNDER_WAR_STATE_SUCCESS;
}

Plunder_event_state Do(Visit& visit, const Plunder_event& event, Raider& raider, Plunder_response& answer)
{
    switch (event.operate()) {
        case PLUNDER_OPERATE_MATCH:
        case PLUNDER_NEXT_MATCH: {
            const Neighbour* one = Match(visit, raider);
            return one ? Meet(visit, *one, raider, answer) : PLUNDER_WAR_STATE_FAILED;
        }
        case PLUNDER_OPERATE_REVENGE:
            return MeetAgain(visit, event.enemy_id(), raider, answer);
        case PLUNDER_OPERATE_PK: {  // a duel, which is fought even while the opponent is online
            const Neighbour* one = Neighbours::Find(event.enemy_id());
            if (!one) return PLUNDER_WAR_STATE_FAILED;
            visit.game.mutable_plunder_data()->set_shield_break_time(0);
            return Meet(visit, *one, raider, answer);
        }
        case PLUNDER_OPERATE_CONTINUE:
            if (!raider.MayRaid(event.enemy_id())) return PLUNDER_WAR_STATE_FAILED;
            if (const Neighbour* one = Neighbours::Find(event.enemy_id())) return Meet(visit, *one, raider, answer);
            return MeetTutorialOpponent(visit, raider, answer);
        case PLUNDER_OPERATE_VERIFY:
            return Settle(visit, event, raider, answer);
        case PLUNDER_OPERATE_GET_CHECK:
            return TellStakes(visit, raider, event.enemy_id(), answer);
        case PLUNDER_OPERATE_GET_TROPHY:
            return TellTrophies(visit.game, raider, answer);
        case PLUNDER_OPERATE_DISPLAY:
            raider.lastWeek = -1;
            return PLUNDER_WAR_STATE_SUCCESS;
        default:
            return PLUNDER_WAR_STATE_SUCCESS;
    }
}

int32_t Raid(Visit& visit, const Plunder_event& event, Plunder_response& answer)
{
    WithRaider(visit, [&](Raider& raider) { answer.set_state(Do(visit, event, raider, answer)); });
    return Yes;
}

// ---- the day's rewards

void TellStages(Visit& visit, Get_plunder_stage_data_response& answer)
{
    WithRaider(visit, [&](const Raider& raider) {
        answer.set_reset_time(uint32_t((raider.today + 1) * day));
        answer.set_win_count(uint32_t(raider.wins));
        for (int32_t stage : raider.stages) answer.add_received_stage(uint32_t(stage));
    });
}

// Gives the player a reward for won raids. The client has chosen the objects at random, so the server refuses more
// than the table allows.
int32_t TakeStage(Visit& visit, const Receive_plunder_stage_reward_event& event)
{
    constexpr int32_t refused = 0;  // a status of which the client does not tell the player
    const PlunderRewardData* row = TableDataMgr::GetSinglePlunderRewardData(int32_t(event.stage_id()));
    // The table gives ranges, but the client always takes their first number.
    auto first = [](const std::vector<int32_t>& range) { return range.empty() ? 0 : range[0]; };
    if (!row) return refused;
    int32_t objects = 0;
    for (const Common_item& item : event.reward_list()) {
        bool isObject = TableDataMgr::GetSingleMapObjectData(int32_t(item.id()));
        if (isObject) objects += int32_t(item.count());
        int32_t most = item.id() == DirectModificationDataID::Gem                    ? first(row->gem)
                       : item.id() == DirectModificationDataID::EvolutionaryMaterial ? first(row->evolvingGem)
                                                                                     : 0;
        if (!isObject && int32_t(item.count()) > most) return refused;
    }
    if (objects > first(row->itemNum)) return refused;
    int32_t status = refused;
    WithRaider(visit, [&](Raider& raider) {
        bool isTaken = std::ranges::find(raider.stages, row->id) != raider.stages.end();
        if (isTaken || raider.wins < row->num) return;
        raider.stages.push_back(row->id);
        SavedGame::Give(visit.game, event.reward_list());
        status = Yes;
    });
    return status;
}

// ---- the arena

void TellArena(Visit& visit, Plunder_rank_response& answer)
{
    int64_t length = GetServerRules().days * day, begin = visit.now / length * length;
    int64_t opens = begin + GetServerRules().closedHours * hour;
    bool isOpen = visit.now >= opens;
    Plunder_rank& week = *answer.mutable_week();
    week.set_status(isOpen ? PLUNDER_RANK_STATUS_OPEN : PLUNDER_RANK_STATUS_CLOSE);
    week.set_rank_time(uint64_t(isOpen ? begin + length : opens));
    for (const RankRewardData* row : TableDataMgr::GetAllRankRewardDatas()) {
        if (row->rankID != arena) continue;
        Plunder_rank_reward& reward = *week.add_reward_list();
        reward.set_reward_id(uint32_t(row->id));
        *reward.mutable_data_list() = RewardsOf(*row);
    }
    std::vector<Rank_info> leaders;
    auto add = [&](uint32_t user, int32_t trophies, const Player_data& player) {
        Rank_info& info = leaders.emplace_back();
        info.set_user_id(user);
        info.set_score(uint32_t(trophies));
        *info.mutable_player_data() = player;
    };
    for (const Neighbour& one : Neighbours::All()) add(one.id, one.TrophiesAt(visit.now - length), one.Shown());
    // Until the player's new week has begun, he still has the trophies of the last one.
    const Raider raider = RecordOf(visit);
    const int32_t weekEnd = raider.week == ThisWeek(visit) ? raider.weekEnd : int32_t(Trophies(visit.game));
    add(visit.user, weekEnd, visit.game.player_data());
    std::ranges::stable_sort(leaders, std::greater(), &Rank_info::score);
    leaders.resize(std::min<size_t>(leaders.size(), 3));
    for (Rank_info& leader : leaders) *week.add_info_list() = std::move(leader);
}

// ---- what raids mean for the player's own island

void StoreArmy(Login_data& game, const Plunder_army_data& army) { *game.mutable_army_data() = army; }

void RemoveCuredCells(Login_data& game, const Plunder_del_dark& event)
{
    RemoveIf(*game.mutable_plunder_data()->mutable_coord_list(), [&](const Coord& dark) {
        return std::any_of(event.coord_list().begin(), event.coord_list().end(),
                           [&](const Coord& cured) { return cured.x() == dark.x() && cured.y() == dark.y(); });
    });
}

void UseFreeRaid(Login_data& game, Game_common_response&)
{
    Plunder_data& raids = *game.mutable_plunder_data();
    raids.set_free_count(std::max(raids.free_count(), 1u) - 1);
}

void MarkRaidsShown(Login_data& game, Game_common_response&)
{
    for (Plunder_history& raid : *game.mutable_plunder_data()->mutable_history_list()->mutable_history_info()) {
        raid.set_show_flag(true);
    }
}

void ExtendShield(Visit& visit, const Buy_plunder_time& event)
{
    const ShieldData* row = TableDataMgr::GetSingleShieldData(int32_t(event.id()));
    if (!row) return;
    Plunder_data& raids = *visit.game.mutable_plunder_data();
    raids.set_shield_break_time(std::max(raids.shield_break_time(), uint64_t(visit.now)) + uint64_t(row->time));
}

// Lets up to `count` living cells die, on which there are objects that raiders may harvest.
void Darken(Login_data& game, int32_t count)
{
    std::vector<Coord> wanted;
    for (const Grid_data& cell : game.game_data().camp_data().grid()) {
        const MapObjectData* thing = TableDataMgr::GetSingleMapObjectData(int32_t(cell.entity().id()));
        bool isWanted = thing && thing->canHarvest && thing->canScramble && cell.state() == GRID_STATE_UNLOCK_AND_CURED;
        if (isWanted) wanted.push_back(cell.coord());
    }
    for (; count > 0 && !wanted.empty(); count--) {
        auto drawn = wanted.begin() + engine::Random::Shared().Int(0, int32_t(wanted.size()));
        *game.mutable_plunder_data()->add_coord_list() = *drawn;
        wanted.erase(drawn);
    }
}

// The strength of the player's defence with today's magic and handbook; `defen_power` is as old as the line-up.
int64_t DefenceOf(Visit& visit)
{
    const Plunder_army_data& army = visit.game.army_data();
    auto league = alliances::Find(visit, alliances::Of(visit, visit.user));
    const Alliance_black_tech magic = league ? league->black_tech() : Alliance_black_tech();
    int64_t power = LineUpPower::GetOtherLineupCombat(army.defense_army(), magic);
    return power + power * army.handbook_bonus() / 100000;
}

void RaidThePlayer(Visit& visit, const Neighbour& raider, int64_t time)
{
    constexpr uint32_t darkensFrom = 14;  // the player's level from which raids let land die
    Login_data& game = visit.game;
    float luck = engine::Random::Shared().Float(0.8f, 1.25f);
    bool isHeld = float(DefenceOf(visit)) >= float(PowerOf(raider)) * luck;
    auto before = int32_t(Trophies(game));
    int32_t stars = isHeld ? 0 : engine::Random::Shared().Int(1, 4);
    int32_t others = raider.TrophiesAt(visit.now);
    int32_t after =
        before + RaidRules::GetCupNumber(
                     {.trophies = before, .others = others, .isAttacker = false, .hasWon = isHeld, .stars = stars});
    after = std::max(after, 0);
    game.mutable_essential_data()->set_trophy(uint32_t(after));
    Plunder_data& raids = *game.mutable_plunder_data();
    if (!isHeld) {
        raids.set_shield_break_time(uint64_t(visit.now + GetServerRules().shieldHoursAfterADefeat * hour));
        if (game.essential_data().level() >= darkensFrom) Darken(game, stars);
    }
    auto& list = *raids.mutable_history_list()->mutable_history_info();
    Plunder_history& raid = *list.Add();
    raid.set_enemy_id(raider.id);
    raid.set_trophy(uint32_t(others));
    raid.set_level(uint32_t(raider.level));
    raid.set_win_flag(isHeld);
    raid.set_trophy_change(after - before);
    raid.set_start_time(uint64_t(time));
    *raid.mutable_player_data() = raider.Shown();
    for (size_t i = 0; i < raider.dragons.size(); i++) *raid.mutable_army_data()->add_attack_army() = raider.Dragon(i);
    if (list.size() > longestHistory) list.erase(list.begin());
}

}  // namespace

void raids::RaidWhileAway(Visit& visit)
{
    const Login_data& game = visit.game;
    int64_t lastHere = visit.LastHere(visit.user);
    WithRaider(visit, [&](Raider& raider) {
        const int64_t away = lastHere ? visit.now - lastHere : 0;
        bool isEnough = raider.visitors >= GetServerRules().raidsOnThePlayerADay;
        bool hasNothingToLose = Trophies(game) == 0;
        if (away < GetServerRules().onlyWhenAwayHours * hour || isEnough || hasNothingToLose) return;
        // The raid took place at any time of the player's last day away, but not in the last hour.
        const int64_t time = visit.now - engine::Random::Shared().Int(hour, int32_t(std::min(away, day)));
        const Neighbour* one = Match(visit, raider);
        if (!one || game.plunder_data().shield_break_time() > uint64_t(time)) return;
        RaidThePlayer(visit, *one, time);
        Append(raider.met, one->id);  // so that another neighbour comes the next time
        raider.visitors++;
    });
}

const Subject desks::Raids = {
    {
        {eCTS_PLUNDER_EVENT, On(Raid)},
        {eCTS_PLUNDER_RANK_EVENT, On(TellArena)},
        {eCTS_GET_PLUNDER_STAGE_DATA, On(TellStages)},
        {eCTS_RECEIVE_PLUNDER_STAGE_REWARD, On(TakeStage)},
        {eCTS_GAMESER_UPDATE_ARMY_INFO, On(StoreArmy)},
        {eCTS_GAMESER_DEL_DARK_COORD, On(RemoveCuredCells)},
        {eCTS_GAMESER_FREE_PLUNDER, On(UseFreeRaid)},
        {eCTS_GAMESER_RESET_PLUNDER_SHOW, On(MarkRaidsShown)},
        {eCTS_GAMESER_BUY_PROTECT_TIME, On(ExtendShield)},
    },
    "CREATE TABLE IF NOT EXISTS raiders (user INTEGER PRIMARY KEY, raider TEXT, verdict BLOB);",
};
