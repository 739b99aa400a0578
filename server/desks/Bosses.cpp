#include "server/desks/Bosses.h"

#include <network.pb.h>

#include <cmath>

#include "engine/assets/Record.h"
#include "engine/core/Random.h"
#include "game/net/NetAPIDef.h"
#include "game/tables/AllianceRows.h"
#include "game/tables/ConstValueMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"
#include "server/Desk.h"
#include "server/desks/Alliances.h"
#include "server/desks/Letters.h"
#include "server/Neighbours.h"
#include "server/Purse.h"

using namespace GameProto;
using enum NetAPIDef::Id;

using League = Alliance_response_data;
using Ladder = Alliance_boss_level_data;
using Boss = Boss_level_data;
using Rewards = google::protobuf::RepeatedPtrField<Common_item>;
using Status = Game_common_status;

namespace {

constexpr int64_t hour = 3600, day = 24 * hour;
constexpr uint64_t beatenLetter = 28400105, weekLetter = 28400107;

// `hurt`: the damage that an alliance has done to its bosses this week. `alliance_weeks`: the weeks that have begun.
constexpr const char* Tables = R"(
    CREATE TABLE IF NOT EXISTS ladders (alliance INTEGER PRIMARY KEY, record BLOB, hurt INTEGER DEFAULT 0);
    CREATE TABLE IF NOT EXISTS boss_fighters (user INTEGER PRIMARY KEY, fighter TEXT);
    CREATE TABLE IF NOT EXISTS alliance_weeks (week INTEGER PRIMARY KEY);
)";

// What the server remembers of a player who fights bosses.
struct Fighter {
    int64_t turn = 0;                      // counts periods of ServerRules::bossHours; the first attack in each is free
    int32_t attacks = 0;                   // in the present turn
    int32_t level = 0;                     // of the boss that the player attacked last
    bool isSettled = true;                 // whether the result of that attack has arrived
    int32_t alliance = 0, shownLevel = 0;  // the alliance, and the level of it that the player was last shown
};
RECORD(Fighter, turn, attacks, level, isSettled, alliance, shownLevel)

int64_t TurnLength() { return Neighbours::GetServerRules().bossHours * hour; }
int64_t WeekLength() { return Neighbours::GetServerRules().days * day; }
int64_t EndOf(int64_t length, int64_t now) { return (now / length + 1) * length; }

// Calls `work` with the player's record as a fighter, and stores the record afterwards.
template <class Work>
auto WithFighter(Visit& visit, Work work)
{
    auto stored = visit.database.Query("SELECT fighter FROM boss_fighters WHERE user = @user", {{"@user", visit.user}});
    Fighter fighter = stored.Size() ? engine::FromJson<Fighter>(stored[0][0].Text()) : Fighter();
    if (fighter.turn != visit.now / TurnLength()) {
        fighter.turn = visit.now / TurnLength();
        fighter.attacks = 0;
    }
    auto result = work(fighter);
    visit.database.Run("REPLACE INTO boss_fighters VALUES (?, ?)", visit.user, engine::ToJson(fighter));
    return result;
}

// ---- the ladder: the bosses of an alliance, which are fought one after another

double StrengthOf(const Neighbour& member)
{
    double damage = 0;
    for (int32_t dragon : member.dragons) {
        const MonsterAttributesData* row = TableDataMgr::GetSingleMonsterAttributesData(dragon);
        if (row) damage += row->bulletDamage;
    }
    return damage;
}

void AddDamage(Boss& boss, uint32_t user, uint64_t damage)
{
    auto known = std::ranges::find(*boss.mutable_attack_list(), user, &Attack_boss_data::user_id);
    Attack_boss_data& attacks = known == boss.mutable_attack_list()->end() ? *boss.add_attack_list() : *known;
    attacks.set_user_id(user);
    attacks.set_attack_value(attacks.attack_value() + damage);
    boss.set_total_hurt(boss.total_hurt() + damage);
    boss.set_cur_hd(boss.cur_hd() - std::min(damage, boss.cur_hd()));
    boss.set_is_dead(boss.cur_hd() == 0);
}

// Kills a boss that the alliance must have beaten to reach its level. The damage is shared among the simulated members
// by their strength.
void BeatTogether(Boss& boss, const League& league)
{
    std::vector<const Neighbour*> members;
    double strength = 0;
    for (const Alliance_user_data& member : league.user_list()) {
        if (const Neighbour* one = Neighbours::Find(member.user_id())) members.push_back(one);
    }
    for (const Neighbour* member : members) strength += StrengthOf(*member);
    for (const Neighbour* member : members) {
        AddDamage(boss, member->id, uint64_t(double(boss.total_hd()) * StrengthOf(*member) / strength));
    }
    boss.set_cur_hd(0);
    boss.set_is_dead(true);
}

Ladder NewLadder(const League& league, int32_t beaten)
{
    Ladder ladder;
    for (const BossLevelData* row : TableDataMgr::GetAllBossLevelDatas()) {
        const BossAttributesData* attributes = TableDataMgr::GetSingleBossAttributesData(row->bossId);
        if (!attributes) break;  // the list of bosses must not have gaps
        Boss& boss = *ladder.add_level_list();
        boss.set_level(uint32_t(row->id));
        boss.set_boss_id(uint32_t(attributes->bossId));
        boss.set_total_hd(uint64_t(attributes->bloodVolume));
        boss.set_cur_hd(boss.total_hd());
        if (row->id <= beaten) BeatTogether(boss, league);
    }
    return ladder;
}

// The bosses of an alliance. When all are beaten, they come back at the beginning of the next turn.
Ladder LadderOf(Visit& visit, const League& league)
{
    auto stored = visit.database.Query("SELECT record FROM ladders WHERE alliance = @id",
                                       {{"@id", league.base_data().alliance_id()}});
    auto known = stored.Size() ? Codec::Parse<Ladder>(stored[0][0].Text()) : std::nullopt;
    Ladder ladder = known ? *known : NewLadder(league, alliances::LevelOf(league).needPassBossLevel);
    bool isNewTurn = ladder.refresh_time() && int64_t(ladder.refresh_time()) <= visit.now;
    if (isNewTurn && std::ranges::all_of(ladder.level_list(), &Boss::is_dead)) ladder = NewLadder(league, 0);
    ladder.set_refresh_time(uint64_t(EndOf(TurnLength(), visit.now)));
    return ladder;
}

void Save(Visit& visit, const League& league, const Ladder& ladder)
{
    visit.database.Run(
        "INSERT INTO ladders (alliance, record) VALUES (?, ?)"
        " ON CONFLICT (alliance) DO UPDATE SET record = excluded.record",
        league.base_data().alliance_id(), Codec::Encode(ladder));
}

// The first boss that is not beaten; null when the alliance's level is too low for it.
Boss* PresentBoss(Ladder& ladder, const League& league)
{
    auto living = std::ranges::find(*ladder.mutable_level_list(), false, &Boss::is_dead);
    bool isOpen = living != ladder.mutable_level_list()->end() &&
                  int32_t(living->level()) <= alliances::LevelOf(league).bossLevelCeiling;
    return isOpen ? &*living : nullptr;
}

// ---- rewards

// The rewards for a place in the ranking with this rankID. Without one, all rows count.
template <class Row>
Rewards RewardsOf(const std::vector<const Row*>& rows, std::optional<int32_t> ranking, int32_t place)
{
    Rewards rewards;
    for (const Row* row : rows) {
        bool fits = (!ranking || row->rankID == ranking) && row->range.size() == 2 && row->range[0] <= place &&
                    place <= row->range[1];
        if (!fits) continue;
        for (const Item& item : ItemsOf(row->reward1)) {
            Common_item& reward = *rewards.Add();
            reward.set_id(uint32_t(item.id));
            reward.set_count(uint32_t(item.count));
        }
    }
    return rewards;
}

void SendTo(Visit& visit, uint32_t user, uint64_t letter, const Rewards& rewards)
{
    if (!rewards.empty() && !Neighbours::Find(user)) letters::Send(visit, user, letter, rewards);
}

void RewardVictory(Visit& visit, League& league, const Boss& boss)
{
    std::vector<Attack_boss_data> fighters(boss.attack_list().begin(), boss.attack_list().end());
    std::ranges::stable_sort(fighters, std::greater(), &Attack_boss_data::attack_value);
    const BossLevelData* row = TableDataMgr::GetSingleBossLevelData(int32_t(boss.level()));
    for (size_t i = 0; i < fighters.size(); i++) {
        Rewards rewards = RewardsOf(TableDataMgr::GetAllLeagueBossRankDatas(), row->rankRewardID, int32_t(i) + 1);
        SendTo(visit, fighters[i].user_id(), beatenLetter, rewards);
    }
    for (const LeagueLevelData* level : TableDataMgr::GetAllLeagueLevelDatas()) {
        bool isReached = level->needPassBossLevel <= int32_t(boss.level());
        if (isReached && level->id > int32_t(league.base_data().level())) {
            league.mutable_base_data()->set_level(uint32_t(level->id));
        }
    }
    alliances::Save(visit, league);
}

// Adds the damage to the alliance's result of this week.
void AddWeeklyDamage(Visit& visit, const League& league, uint64_t damage)
{
    visit.database.Run("UPDATE ladders SET hurt = hurt + ? WHERE alliance = ?", damage,
                       league.base_data().alliance_id());
}

// ---- the player's fights

uint32_t PriceOf(int32_t attacks)
{
    constexpr int32_t mostDoublings = 5;
    if (attacks == 0) return 0;  // the first attack of a turn is free
    const auto firstPrice = uint32_t(ConstValueMgr::Constant(304));
    return firstPrice << std::min(attacks - 1, mostDoublings);
}

// Begins an attack, for the price that the player has agreed to.
Status Begin(Visit& visit, const Boss* present, Fighter& fighter, const Alliance_boss_level_event& event)
{
    if (!present || present->level() != event.attack_level()) return GAME_COMMON_STATUS_BOSS_ALREADY_DEAD;
    uint32_t price = PriceOf(fighter.attacks);
    if (price != event.use_diamond()) return GAME_COMMON_STATUS_FAILED;
    if (visit.game.essential_data().diamond() < price) return GAME_COMMON_STATUS_LESS_DIAMOND;
    purse::AddDiamonds(visit.game, -int64_t(price));
    fighter.attacks++;
    fighter.level = int32_t(present->level());
    fighter.isSettled = false;
    return GAME_COMMON_STATUS_SUCCESS;
}

// Ends an attack. It counts once, but a repeated report gets the same answer.
Status End(Visit& visit, League& league, Boss& boss, Fighter& fighter, uint64_t damage)
{
    if (fighter.level != int32_t(boss.level())) return GAME_COMMON_STATUS_FAILED;
    if (fighter.isSettled) return GAME_COMMON_STATUS_SUCCESS;
    if (boss.is_dead()) return GAME_COMMON_STATUS_BOSS_ALREADY_DEAD;
    fighter.isSettled = true;
    damage = std::min(damage, boss.cur_hd());
    AddDamage(boss, visit.user, damage);
    AddWeeklyDamage(visit, league, damage);
    if (boss.is_dead()) RewardVictory(visit, league, boss);
    return GAME_COMMON_STATUS_SUCCESS;
}

Status Serve(Visit& visit, const Alliance_boss_level_event& event, Alliance_boss_level_response& answer)
{
    auto league = alliances::Find(visit, visit.game.player_data().alliance_id());
    if (!league) return GAME_COMMON_STATUS_FAILED;
    Ladder ladder = LadderOf(visit, *league);
    Save(visit, *league, ladder);  // creates the row that AddWeeklyDamage changes
    auto boss = std::ranges::find(*ladder.mutable_level_list(), event.attack_level(), &Boss::level);
    bool isKnown = boss != ladder.mutable_level_list()->end();
    Status status = WithFighter(visit, [&](Fighter& fighter) {
        Status outcome = GAME_COMMON_STATUS_SUCCESS;
        if (event.type() == ACT_BOSS_LEVEL_TYPE_ATTACK) {
            outcome = Begin(visit, PresentBoss(ladder, *league), fighter, event);
        } else if (event.type() == ACT_BOSS_LEVEL_TYPE_ATTACK_RESULT) {
            outcome = isKnown ? End(visit, *league, *boss, fighter, event.attack_value()) : GAME_COMMON_STATUS_FAILED;
        }
        answer.set_attack_count(uint32_t(fighter.attacks));
        return outcome;
    });
    Save(visit, *league, ladder);
    answer.set_refresh_time(uint32_t(ladder.refresh_time()));
    if (isKnown) {
        *answer.mutable_boss_data() = *boss;
        *answer.mutable_attack_list() = boss->attack_list();
    }
    if (event.type() == ACT_BOSS_LEVEL_TYPE_GET_DATA) *answer.mutable_data() = ladder;
    return status;
}

Status MarkLevelShown(Visit& visit, const Alliance_extend_event& event)
{
    auto league = alliances::Find(visit, visit.game.player_data().alliance_id());
    if (!league || event.type() != ACT_EXTEND_TYPE_DISPLAY_LEVEL_UP) return GAME_COMMON_STATUS_FAILED;
    return WithFighter(visit, [&](Fighter& fighter) {
        fighter.shownLevel = int32_t(league->base_data().level());
        return GAME_COMMON_STATUS_SUCCESS;
    });
}

// ---- the ranking of the alliances

// The alliances by the damage that they have done this week, without those that have done none.
std::vector<std::pair<League, uint64_t>> Standings(Visit& visit)
{
    std::vector<std::pair<League, uint64_t>> standings;
    for (League& league : alliances::All(visit)) {
        int64_t hurt =
            visit.database
                .Scalar("SELECT hurt FROM ladders WHERE alliance = @id", {{"@id", league.base_data().alliance_id()}})
                .Int64();
        if (hurt) standings.emplace_back(std::move(league), uint64_t(hurt));
    }
    std::ranges::stable_sort(standings, std::greater(), [](const auto& one) { return one.second; });
    return standings;
}

void Rank(Visit& visit, Alliance_rank_response& answer)
{
    bosses::SettleWeek(visit);
    for (const auto& [league, hurt] : Standings(visit)) {
        Alliance_rank_item& item = *answer.add_data();
        item.set_allnc_id(league.base_data().alliance_id());
        item.set_allnc_icon(league.base_data().alliance_icon());
        item.set_allnc_name(league.base_data().alliance_name());
        item.set_score(hurt);
    }
    answer.set_settlement_time(uint64_t(EndOf(WeekLength(), visit.now)));
}

}  // namespace

void bosses::Fight(Visit& visit, const League& league, const Neighbour& member)
{
    constexpr float shots = 12, luck = 0.15f;
    Ladder ladder = LadderOf(visit, league);
    Boss* boss = PresentBoss(ladder, league);
    if (!boss) return;
    float strength = float(StrengthOf(member)) * shots * engine::Random::Shared().Float(1 - luck, 1 + luck);
    auto damage = uint64_t(strength);
    uint64_t half = boss->total_hd() / 2, mostOfOne = half / (3 + member.id % 4);
    auto known = std::ranges::find(boss->attack_list(), member.id, &Attack_boss_data::user_id);
    uint64_t dealt = known == boss->attack_list().end() ? 0 : known->attack_value();
    if (boss->cur_hd() > half && dealt < mostOfOne) {
        AddDamage(*boss, member.id, std::min({damage, boss->cur_hd() - half, mostOfOne - dealt}));
    }
    Save(visit, league, ladder);
    // The ranking counts the whole attack, even if the boss was spared. Each alliance has good and bad weeks, or the
    // strongest one would win them all.
    const int64_t week = visit.now / WeekLength(), id = league.base_data().alliance_id();
    AddWeeklyDamage(visit, league, uint64_t(strength * (1 + 0.8 * std::sin(double(week * id * id)))));
}

bool bosses::HasGrown(Visit& visit, const League& league)
{
    auto id = int32_t(league.base_data().alliance_id()), level = int32_t(league.base_data().level());
    return WithFighter(visit, [&](Fighter& fighter) {
        if (fighter.alliance != id) fighter.shownLevel = level;
        fighter.alliance = id;
        return fighter.shownLevel < level;
    });
}

void bosses::SettleWeek(Visit& visit)
{
    int64_t week = visit.now / WeekLength();
    visit.database.Run("DELETE FROM alliance_weeks WHERE week > ?", week);  // begun before the clock was set back
    int64_t last = visit.database.Scalar("SELECT MAX(week) FROM alliance_weeks").Int64();
    if (last >= week) return;
    visit.database.Run("INSERT INTO alliance_weeks VALUES (?)", week);
    if (!last) return;
    int32_t place = 0;
    for (const auto& [league, hurt] : Standings(visit)) {
        Rewards rewards = RewardsOf(TableDataMgr::GetAllLeagueRankDatas(), {}, ++place);
        for (const Alliance_user_data& member : league.user_list()) {
            SendTo(visit, member.user_id(), weekLetter, rewards);
        }
    }
    visit.database.Run("UPDATE ladders SET hurt = 0");
    // Lets the simulated members repeat what they have done since the week began, so that it counts for the new week.
    visit.database.Run("UPDATE alliances SET lived = ?", week * WeekLength());
}

const Subject desks::Bosses = {
    {
        {eCTS_ALLIANCE_LEVEL_BOSS, On(Serve)},
        {eCTS_ALLIANCE_EXTEND_EVENT, On(MarkLevelShown)},
        {eCTS_RANK_REQUEST_ALLIANCE_RANK, On(Rank)},
    },
    Tables,
    bosses::SettleWeek,
};
