#include "server/desks/CheckIns.h"

#include <network.pb.h>

#include <set>
#include <span>

#include "game/net/NetAPIDef.h"
#include "game/purse/ComUtil.h"
#include "server/Calendar.h"
#include "server/Desk.h"
#include "server/desks/Letters.h"
#include "server/Purse.h"
#include "server/SavedIsland.h"
#include "server/SavedLists.h"

using namespace GameProto;
using enum NetAPIDef::Id;
using ID = DirectModificationDataID;
using Reward = CommonRewardData;

namespace {

constexpr int64_t secondsOfDay = 86400;
constexpr int32_t catchUps = 3;  // missed days that the player can catch up on in each calendar

// A present for one of a newcomer's first days. The gems stay in a piggy bank until the last day's present is taken or
// the week is over.
struct WelcomePresent {
    Reward reward;
    uint32_t diamonds, vipScore;
};
const WelcomePresent welcomePresents[] = {
    {{20101, 5}, 10, 5},   // sprouts
    {{10202, 5}, 10, 5},   // handfuls of coins
    {{50101, 2}, 15, 5},   // meadow eggs
    {{10503, 2}, 15, 10},  // stone bricks
    {{20601, 3}, 20, 10},  // spirit sprouts
    {{40102, 1}, 20, 10},  // a full basket
    {{50201, 3}, 30, 15},  // dawn eggs
};

// The rewards of the 28 days: objects to merge, gems, and an egg at the end of each week. Gold and stone come as
// objects, because a full store has no room for more.
const Reward calendar[] = {
    {10203, 2}, {20101, 3}, {10503, 2}, {20201, 3}, {ID::Gem, 5},  {10202, 3}, {50101, 1},
    {10203, 3}, {20301, 3}, {10503, 3}, {20501, 3}, {ID::Gem, 5},  {10503, 1}, {50301, 1},
    {10204, 1}, {20103, 2}, {10504, 1}, {20601, 3}, {ID::Gem, 10}, {10203, 2}, {55001, 1},
    {10204, 1}, {20303, 2}, {10504, 1}, {20503, 2}, {ID::Gem, 10}, {40101, 1}, {50201, 1},
};

struct Goal {
    uint32_t days;
    std::vector<Reward> rewards;
};
const Goal goals[] = {
    {3, {{40101, 1}, {ID::Gem, 5}}},   {7, {{50101, 3}, {ID::Gem, 10}}},  {14, {{40102, 1}, {ID::Gem, 15}}},
    {21, {{50301, 3}, {ID::Gem, 20}}}, {28, {{50201, 3}, {ID::Gem, 50}}},
};

constexpr auto week = int64_t(std::size(welcomePresents)), cycle = int64_t(std::size(calendar));

// The weekday, from 0 for Monday. Day 0, the first of January 1970, was a Thursday.
int64_t Weekday(int64_t day) { return (day + 3) % 7; }

// The last second of a day.
uint64_t EndOf(int64_t day) { return uint64_t((day + 1) * secondsOfDay - 1); }

Reward OfDay(int64_t place, int64_t day)
{
    Reward reward = calendar[place];
    if (Weekday(day) >= 5) reward.rewardCount *= 2;
    return reward;
}

void Add(Sign_in_common_data& entry, const Reward& reward)
{
    Common_item& item = *entry.add_reward();
    item.set_id(uint32_t(reward.rewardID));
    item.set_count(uint32_t(reward.rewardCount));
}

// The gems in a newcomer's piggy bank after these days.
uint32_t Saved(const std::set<int64_t>& days)
{
    uint32_t diamonds = 0;
    for (int64_t day : days) diamonds += welcomePresents[day].diamonds;
    return diamonds;
}

// Gives the currencies among the rewards. The client sends the objects along, in a loot ball.
void GiveMaterials(Login_data& game, std::span<const Reward> rewards)
{
    for (const Reward& reward : rewards) {
        if (ID::Has(reward.rewardID)) purse::AddMaterial(game, reward.rewardID, reward.rewardCount);
    }
}

// ---- what has been taken: each reward is a row in the database, so none is given twice

enum Taken { Begun, Newcomers, OnTime, Late, Stage };  // Begun is no reward, but the day of the first visit
using Numbers = std::set<int64_t>;

Numbers Find(Visit& visit, Taken kind, int64_t from, int64_t count)
{
    Numbers numbers;
    for (auto row :
         visit.database.Query("SELECT number FROM check_ins WHERE user = @user AND kind = @kind"
                              " AND number >= @from AND number < @end",
                              {{"@user", visit.user}, {"@kind", kind}, {"@from", from}, {"@end", from + count}})) {
        numbers.insert(row[0].Int64());
    }
    return numbers;
}

bool Take(Visit& visit, Taken kind, int64_t number)
{
    if (!Find(visit, kind, number, 1).empty()) return false;
    visit.database.Run("INSERT INTO check_ins VALUES (?, ?, ?)", visit.user, kind, number);
    return true;
}

// The number of days since the player's first visit.
int64_t DaysHere(Visit& visit)
{
    int64_t today = visit.now / secondsOfDay;
    Numbers begun = Find(visit, Begun, 0, today + 1);
    if (begun.empty()) Take(visit, Begun, today);
    return begun.empty() ? 0 : today - *begun.begin();
}

// Whether the day has only just begun. A client may then still claim what belongs to the day before.
bool IsMidnight(const Visit& visit) { return visit.now % secondsOfDay < Calendar::mayBeLate; }

// ---- answers and rewards

void TellCalendar(Visit& visit, Response_get_check_activity& answer)
{
    int64_t here = DaysHere(visit), today = visit.now / secondsOfDay;
    if (here < week) {
        Numbers taken = Find(visit, Newcomers, 0, week);
        Novice_welfare_data& welfare = *answer.mutable_novice_welfare();
        welfare.set_timestamp(EndOf(today - here + week - 1));
        for (int64_t day = 0; day < week; day++) {
            Sign_in_common_data& entry = *welfare.add_reward_list();
            entry.set_receive_flag(taken.contains(day));
            Add(entry, welcomePresents[day].reward);
            Welfare_bank& bank = *welfare.add_bank_list();
            bank.set_diamond(welcomePresents[day].diamonds);
            bank.set_vip_score(welcomePresents[day].vipScore);
        }
        answer.set_novice_bank(taken.contains(week - 1) ? 0 : Saved(taken));
        return;
    }

    // The calendar's first day is `begin` counted from the player's first visit, and `firstDay` counted from 1970.
    int64_t place = (here - week) % cycle, begin = here - place, firstDay = today - place;
    Numbers taken = Find(visit, OnTime, begin, cycle), late = Find(visit, Late, begin, cycle);
    Daily_check_data& check = *answer.mutable_daily_check();
    check.set_supplement_count(uint32_t(catchUps - int32_t(late.size())));
    check.set_day_of_week(uint32_t(Weekday(firstDay) + 1));
    check.set_timestamp(EndOf(firstDay + cycle - 1));
    for (int64_t day = 0; day < cycle; day++) {
        Sign_in_common_data& entry = *check.add_reward_list();
        entry.set_receive_flag(taken.contains(begin + day) || late.contains(begin + day));
        Add(entry, OfDay(day, firstDay + day));
    }

    Numbers reached = Find(visit, Stage, begin, cycle);
    Daily_check_stage_data& stages = *answer.mutable_daily_check_stage();
    stages.set_grand_total(uint32_t(taken.size() + late.size()));
    for (const Goal& goal : goals) {
        Sign_in_common_data& entry = *stages.add_reward_list();
        entry.set_count(goal.days);
        entry.set_receive_flag(reached.contains(begin + (&goal - goals)));
        for (const Reward& reward : goal.rewards) Add(entry, reward);
    }
}

int32_t CheckIn(Visit& visit, const Recive_check_reward_event& event, Response_check_reward& answer)
{
    int64_t here = DaysHere(visit), place = (here - week) % cycle, begin = here - place;
    if (here < week || event.id_list_size() != 1) return No;
    int64_t index = event.id_list(0);
    if (event.type() == CHECK_REWARD_TYPE_COUNT_STAGE_REWARD) {
        if (place == 0) begin -= cycle;  // no stage can be reached on the first day, so this is the previous calendar's
        size_t days = Find(visit, OnTime, begin, cycle).size() + Find(visit, Late, begin, cycle).size();
        if (index >= int64_t(std::size(goals)) || days < goals[index].days) return No;
        if (!Take(visit, Stage, begin + index)) return No;
        GiveMaterials(visit.game, goals[index].rewards);
    } else {
        // A reward that was taken just before a new calendar may be reported after the new one has begun.
        if (index > place) begin -= cycle;
        int64_t day = begin + index;
        bool isLate = event.type() == CHECK_REWARD_TYPE_SUPPLEMENT_CHECK;
        if (index >= cycle || day < week) return No;
        if (isLate && Find(visit, Late, begin, cycle).size() >= catchUps) return No;
        const Taken kind = isLate ? Late : OnTime, otherKind = isLate ? OnTime : Late;
        if (!Find(visit, otherKind, day, 1).empty() || !Take(visit, kind, day)) return No;
        const int64_t firstVisit = visit.now / secondsOfDay - here;
        Reward reward = OfDay(index, firstVisit + day);
        GiveMaterials(visit.game, {&reward, 1});
    }
    if (event.add_floating().include_objects_size()) saved_island::AddLootBall(visit.game, event.add_floating());
    answer.add_index(uint32_t(index));
    return Yes;
}

int32_t Welcome(Visit& visit, const Novice_reward_request& event, Novice_reward_response& answer)
{
    Map_object_data& ball = *answer.mutable_floating();
    uint32_t vipScore = 0;
    Numbers taken = Find(visit, Newcomers, 0, week);
    for (uint32_t day : event.id_list()) {
        if (day >= week || !Take(visit, Newcomers, day)) continue;
        const WelcomePresent& present = welcomePresents[day];
        vipScore += present.vipScore;
        for (int32_t i = 0; i < present.reward.rewardCount; i++) {
            ball.add_include_objects()->set_id(uint32_t(present.reward.rewardID));
        }
        taken.insert(day);
        if (day == week - 1) purse::AddMaterial(visit.game, MATERIAL_DIAMOND, Saved(taken));
    }
    if (!vipScore) return No;
    purse::AddMaterial(visit.game, MATERIAL_VIP_EXP, vipScore);
    saved_island::AddLootBall(visit.game, ball);
    answer.set_vip_score(vipScore);
    answer.set_all_bank_diamond(Saved(taken));
    return Yes;
}

}  // namespace

void check_ins::SendWhatWasSaved(Visit& visit)
{
    constexpr uint64_t piggyBankLetter = 28400115;
    const Numbers taken = Find(visit, Newcomers, 0, week);
    if (DaysHere(visit) < week || IsMidnight(visit) || taken.size() == size_t(week)) return;
    google::protobuf::RepeatedPtrField<Common_item> gems, presents;
    uint32_t vipScore = 0;
    for (int64_t day = 0; day < week; day++) {
        if (!Take(visit, Newcomers, day)) continue;
        const WelcomePresent& present = welcomePresents[day];
        EntryOf(presents, uint32_t(present.reward.rewardID)).set_count(uint32_t(present.reward.rewardCount));
        vipScore += present.vipScore;
    }
    EntryOf(presents, ID::VIPExp).set_count(vipScore);
    letters::Send(visit, visit.user, letters::leftGifts, presents);
    // The last day's present would have brought the gems of all days.
    if (taken.contains(week - 1)) return;
    EntryOf(gems, ID::Gem).set_count(Saved(Find(visit, Newcomers, 0, week)));
    letters::Send(visit, visit.user, piggyBankLetter, gems);
}

void check_ins::SendWhatWasLeft(Visit& visit)
{
    if (IsMidnight(visit)) return;
    google::protobuf::RepeatedPtrField<Common_item> rewards;
    const int64_t here = DaysHere(visit);
    for (int64_t begin = week; begin + cycle <= here; begin += cycle) {
        const size_t days = Find(visit, OnTime, begin, cycle).size() + Find(visit, Late, begin, cycle).size();
        for (const Goal& goal : goals) {
            if (days < goal.days || !Take(visit, Stage, begin + (&goal - goals))) continue;
            for (const Reward& reward : goal.rewards) {
                Common_item& item = EntryOf(rewards, uint32_t(reward.rewardID));
                item.set_count(item.count() + uint32_t(reward.rewardCount));
            }
        }
    }
    if (!rewards.empty()) letters::Send(visit, visit.user, letters::leftGifts, rewards);
}

// Rewards for coming back each day: a week of presents for newcomers, then a calendar of four weeks that repeats
// itself.
const Subject desks::CheckIns = {{
                                     {eCTS_GET_SIGNIN_DATA, On(TellCalendar)},
                                     {eCTS_ACT_SIGNIN_DATA, On(CheckIn)},
                                     {eCTS_GET_NOVICE_REWARD, On(Welcome)},
                                 },
                                 R"(
    CREATE TABLE IF NOT EXISTS check_ins (user INTEGER, kind INTEGER, number INTEGER,
        PRIMARY KEY (user, kind, number)) WITHOUT ROWID;
)"};
