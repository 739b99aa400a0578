#include <network.pb.h>

#include "game/net/NetAPIDef.h"
#include "game/tables/FestivalRows.h"
#include "game/tables/TableDataMgr.h"
#include "server/Calendar.h"
#include "server/Desk.h"
#include "server/FestivalPart.h"
#include "server/Purse.h"
#include "server/SavedGame.h"
#include "server/SavedIsland.h"

using namespace GameProto;
using enum NetAPIDef::Id;
using Status = Large_festival_event_status;
using festivals::Part;

namespace {

constexpr Status NotOn = LARGE_FESTIVAL_EVENT_STATUS_UNOPEND, Refused = LARGE_FESTIVAL_EVENT_STATUS_REQUEST_ERROR;

// ---- the market of wishes

// Changes of the island are accepted even if the market has closed meanwhile.
void Trade(Visit& visit, const Festival_exchange_event& event)
{
    if (event.has_add_object()) saved_island::Place(visit.game, event.add_object());
    for (const Coord& cell : event.remove_list()) saved_island::Remove(visit.game, cell);
    if (event.has_add_floating()) saved_island::AddLootBall(visit.game, event.add_floating());
    purse::AddDiamonds(visit.game, -int64_t(event.diamond()));

    Part part(visit);
    if (!part) return;
    Festival_exchange_data& market = *part->mutable_exchange();
    market.set_score(market.score() + event.add_score());
    auto& wishes = *market.mutable_task_list();
    auto known = std::ranges::find(wishes, event.task().only_id(), [](const auto& wish) { return wish.only_id(); });
    Festival_task_data& wish = known == wishes.end() ? *wishes.Add() : *known;
    wish = event.task();
    if (event.type() != FESTIVAL_EXCHANGE_CREATE_TASK) {
        bool isDeleted = event.type() == FESTIVAL_EXCHANGE_DELETE_TASK;
        wish.set_status(isDeleted ? FESTIVAL_TASK_STATUS_DELETE : FESTIVAL_TASK_STATUS_COMPLETE);
    }
    part.Keep();
}

Status TakeStages(Visit& visit, const Exchange_score_reward_event& event, Large_festival_event_common_response&)
{
    Part part(visit);
    if (!part) return NotOn;
    Festival_exchange_data& market = *part->mutable_exchange();
    const auto* last = TableDataMgr::GetSingleExchangeActivityRewardData(int32_t(event.score_level()) - 1);
    const auto& rewards = market.score_reward_config().list();
    bool isReached = last && market.score() >= uint32_t(last->needScore) && last->id < rewards.size();
    if (event.score_level() <= market.received_index() || !isReached) return Refused;
    auto from = rewards.begin() + int(market.received_index()), to = rewards.begin() + int(event.score_level());
    SavedGame::Give(visit.game, {from, to});
    market.set_received_index(event.score_level());
    return part.Keep();
}

// ---- the dragon nursery

Single_merge_data& TaskOf(Part& part, MERGE_MONSTER_LEVEL level)
{
    auto& tasks = *part->mutable_merge()->mutable_merge_data();
    auto known = std::ranges::find(tasks, level, [](const auto& task) { return task.level(); });
    Single_merge_data& task = known == tasks.end() ? *tasks.Add() : *known;
    task.set_level(level);
    return task;
}

void CountDragons(Visit& visit, const Festival_merge_event& event)
{
    Part part(visit);
    if (!part) return;
    Single_merge_data& task = TaskOf(part, event.level());
    task.set_count(task.count() + event.add_count());
    part.Keep();
}

Status TakeStage(Visit& visit, const Merge_reward_event& event, Large_festival_event_common_response&)
{
    Part part(visit);
    if (!part) return NotOn;
    Single_merge_data& task = TaskOf(part, event.level());
    const auto* row = TableDataMgr::GetSingleMergeEggActivityTaskData(int32_t(event.level()) + 1);
    size_t stage = task.received_index();
    bool isReached = row && stage < row->needNum.size() && task.count() >= uint32_t(row->needNum[stage]);
    if (event.reward_level() != stage + 1 || !isReached) return Refused;
    task.set_received_index(event.reward_level());
    google::protobuf::RepeatedPtrField<Common_item> reward;
    reward.Add()->set_id(part->merge().reward_id());
    reward[0].set_count(uint32_t(row->rewardNum.at(stage)));
    SavedGame::Give(visit.game, reward);
    return part.Keep();
}

// ---- the egg hunt, with one present for each player

Game_common_status Hunt(Visit& visit, const Easter_egg_event& event, Easter_egg_response& answer)
{
    const bool isClaim = event.type() == EASTER_EGG_ACT_TYPE_GET_REWARD;
    auto hunts = isClaim ? Calendar::StillAt("eggs", visit.now) : Calendar::At("eggs", visit.now);
    if (hunts.empty()) return GAME_COMMON_STATUS_ACTIVITY_NOT_OPEN;
    const Calendar::Entry& hunt = hunts.front();
    auto found = visit.database.Query("SELECT user FROM eggs WHERE user = @user AND start = @start",
                                      {{"@user", visit.user}, {"@start", hunt.start}});
    if (found.Size() > 0) return GAME_COMMON_STATUS_ACTIVITY_NOT_OPEN;
    Calendar::Read(hunt.name, Calendar::Book().At("easter_eggs").At(hunt.name), answer);
    answer.set_start_time(uint64_t(hunt.start));
    answer.set_end_time(uint64_t(hunt.end));
    if (!isClaim) return GAME_COMMON_STATUS_SUCCESS;

    visit.database.Run("INSERT INTO eggs (user, start) VALUES (?, ?)", visit.user, hunt.start);
    SavedGame::Give(visit.game, answer.reward().list());
    return GAME_COMMON_STATUS_SUCCESS;
}

}  // namespace

const Subject desks::SmallFestivals = {{
                                           {eCTS_GAMESER_FESTIVAL_EXCHANGE, On(Trade)},
                                           {eCTS_EVENT_EXCHANGE_SCORE_REWARD, On(TakeStages)},
                                           {eCTS_GAMESER_FESTIVAL_MERGE, On(CountDragons)},
                                           {eCTS_EVENT_MERGE_REWARD, On(TakeStage)},
                                           {eCTS_ACTIVITY_EASTER_EGG, On(Hunt)},
                                       },
                                       R"(
    CREATE TABLE IF NOT EXISTS eggs (user INTEGER, start INTEGER, PRIMARY KEY (user, start)) WITHOUT ROWID;
)"};
