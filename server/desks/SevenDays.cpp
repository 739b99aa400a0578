#include "server/desks/SevenDays.h"

#include <network.pb.h>

#include "engine/core/Format.h"
#include "game/net/NetAPIDef.h"
#include "game/proto/Codec.h"
#include "server/Calendar.h"
#include "server/Desk.h"
#include "server/desks/Letters.h"
#include "server/SavedGame.h"
#include "server/SavedLists.h"

using namespace GameProto;
using enum NetAPIDef::Id;
using Status = Game_common_status;

namespace {

constexpr int64_t secondsOfDay = 86400;
constexpr Status Done = GAME_COMMON_STATUS_SUCCESS, NotOn = GAME_COMMON_STATUS_ACTIVITY_NOT_OPEN,
                 Refused = GAME_COMMON_STATUS_FAILED;

// Marks a reward as received. False if the player has received it before, or has too few points for it.
bool Mark(Activity_task_daily_reward& reward, uint32_t points)
{
    if (reward.received() || points < reward.need_activie_point()) return false;
    reward.set_received(true);
    return true;
}

// Adds the points of a task that is done. False if it is not, or if its points have been added before.
bool AddPoints(Activity_task_config& all, Activity_task_daily_config& day, Activity_task_daily_item& task)
{
    if (task.finish() || task.progress() < task.need_num()) return false;
    task.set_finish(true);
    day.set_daily_total_active_point(day.daily_total_active_point() + task.active());
    all.set_total_active_point(all.total_active_point() + task.active());
    return true;
}

// A player's progress in the event of seven days: its tasks, and how far they are done. `isOn` is false while no such
// event is on.
class Part {
public:
    explicit Part(Visit& visit) : visit(visit)
    {
        auto all = Calendar::StillAt("seven_days", visit.now);
        if (all.empty()) return;
        entry = all.front();
        isOn = true;
        auto kept = visit.database.Query("SELECT data FROM seven_days WHERE user = @user AND start = @start",
                                         {{"@user", visit.user}, {"@start", entry.start}});
        if (kept.Size() > 0) Codec::ParseInto(kept[0][0].Text(), data);
        if (kept.Size() == 0) InitData();
    }

    Status Keep()
    {
        Keep(visit, data);
        return Done;
    }

    static void Keep(Visit& visit, const Get_activity_task_config_response& data)
    {
        visit.database.Run("REPLACE INTO seven_days (user, start, data) VALUES (?, ?, ?)", visit.user,
                           data.background().start_time(), Codec::Encode(data));
    }

    // Null for a day that has not begun.
    Activity_task_daily_config* Day(uint32_t index)
    {
        if (!isOn || index >= uint32_t(data.task().list_size())) return nullptr;
        auto* day = data.mutable_task()->mutable_list(int(index));
        return int64_t(day->start_time()) <= visit.now ? day : nullptr;
    }

    Activity_task_daily_item* Task(uint32_t index, uint32_t id)
    {
        auto* day = Day(index);
        if (!day) return nullptr;
        auto found = std::ranges::find(*day->mutable_list(), id, &Activity_task_daily_item::only_id);
        return found == day->mutable_list()->end() ? nullptr : &*found;
    }

    Status Take(Activity_task_daily_reward& reward, uint32_t points)
    {
        if (!Mark(reward, points)) return Refused;
        google::protobuf::RepeatedPtrField<Common_item> all;
        *all.Add() = reward.reward();
        SavedGame::Give(visit.game, all);
        return Keep();
    }

    bool isOn = false;
    Get_activity_task_config_response data;

private:
    void InitData()
    {
        Calendar::Read(entry.name, Calendar::Book().At(entry.name), data);
        const engine::Json& month = Calendar::Book().At("months").At(std::to_string(entry.month));
        Activity_task_background_config& about = *data.mutable_background();
        about.set_title_cn(engine::Format(about.title_cn(), month.Elements().at(0).As<std::string>()));
        about.set_title_en(engine::Format(about.title_en(), month.Elements().at(1).As<std::string>()));
        about.set_start_time(uint64_t(entry.start));
        about.set_end_time(uint64_t(entry.end));
        int64_t start = entry.start;
        for (Activity_task_daily_config& day : *data.mutable_task()->mutable_list()) {
            day.set_start_time(uint64_t(start));
            start += secondsOfDay;
        }
    }

    Visit& visit;
    Calendar::Entry entry;
};

Status Tell(Visit& visit, Get_activity_task_config_response& answer)
{
    Part part(visit);
    if (!part.isOn) return NotOn;
    answer = part.data;
    return part.Keep();
}

Status Count(Visit& visit, const Update_activity_progress_event& event)
{
    Part part(visit);
    auto* task = part.Task(event.index(), event.only_id());
    if (!task || event.progress() != 1) return Refused;  // the client reports each step on its own
    task->set_progress(task->progress() + 1);
    return part.Keep();
}

Status Finish(Visit& visit, const Finish_activity_task_event& event)
{
    Part part(visit);
    auto* task = part.Task(event.index(), event.only_id());
    if (!task || !AddPoints(*part.data.mutable_task(), *part.Day(event.index()), *task)) return Refused;
    return part.Keep();
}

Status TakeStage(Visit& visit, const Get_activity_daily_reward& event)
{
    Part part(visit);
    auto* day = part.Day(event.index());
    if (!day || event.stage_index() >= uint32_t(day->stage_reward_size())) return Refused;
    return part.Take(*day->mutable_stage_reward(int(event.stage_index())), day->daily_total_active_point());
}

Status TakeLast(Visit& visit, Game_common_response&)
{
    Part part(visit);
    if (!part.isOn) return NotOn;
    Activity_task_config& all = *part.data.mutable_task();
    return part.Take(*all.mutable_reward(), all.total_active_point());
}

}  // namespace

void seven_days::SendWhatWasLeft(Visit& visit)
{
    auto parts = visit.database.Query("SELECT data FROM seven_days WHERE user = @user", {{"@user", visit.user}});
    for (const auto& kept : parts) {
        auto data = Codec::Parse<Get_activity_task_config_response>(kept[0].Text());
        if (!data || int64_t(data->background().end_time()) + Calendar::mayBeLate > visit.now) continue;
        google::protobuf::RepeatedPtrField<Common_item> rewards;
        auto add = [&](Activity_task_daily_reward& reward, uint32_t points) {
            if (!Mark(reward, points)) return;
            Common_item& item = EntryOf(rewards, reward.reward().id());
            item.set_count(item.count() + reward.reward().count());
        };
        Activity_task_config& all = *data->mutable_task();
        for (Activity_task_daily_config& day : *all.mutable_list()) {
            for (auto& task : *day.mutable_list()) AddPoints(all, day, task);
            for (auto& stage : *day.mutable_stage_reward()) add(stage, day.daily_total_active_point());
        }
        add(*all.mutable_reward(), all.total_active_point());
        if (rewards.empty()) continue;
        letters::Send(visit, visit.user, letters::leftGifts, rewards);
        Part::Keep(visit, *data);
    }
}

// An event of seven days. Each day has tasks that bring points, and rewards for these points.
const Subject desks::SevenDays = {{
                                      {eCTS_GET_ACTIVITY_TASK_EVENT_DATA, On(Tell)},
                                      {eCTS_UPDATE_ACTIVITY_TASK_PROGRESS, On(Count)},
                                      {eCTS_FINISH_ACTIVITY_TASK, On(Finish)},
                                      {eCTS_GET_ACTIVITY_TASK_DAILY_REWARD, On(TakeStage)},
                                      {eCTS_GET_ACTIVITY_TASK_REWARD, On(TakeLast)},
                                  },
                                  R"(
    CREATE TABLE IF NOT EXISTS seven_days (user INTEGER, start INTEGER, data BLOB, PRIMARY KEY (user, start))
        WITHOUT ROWID;
)"};
