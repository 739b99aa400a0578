#include <network.pb.h>

#include "game/net/NetAPIDef.h"
#include "server/Desk.h"
#include "server/Purse.h"
#include "server/SavedIsland.h"
#include "server/SavedLists.h"

using namespace GameProto;
using namespace purse;
using namespace saved_island;
using enum NetAPIDef::Id;

namespace {

void ReplaceTask(Login_data& game, const Create_task_event& event)
{
    auto& tasks = *game.mutable_game_data()->mutable_camp_data()->mutable_task_data();
    RemoveIf(tasks, [&](const Task_data& task) { return task.id() == event.old_id(); });
    EntryOf(tasks, event.next_data().id()) = event.next_data();
}

void CountProgress(Login_data& game, const Change_task_event& event)
{
    auto& tasks = *game.mutable_game_data()->mutable_camp_data()->mutable_task_data();
    Task_data& task = EntryOf(tasks, event.id());
    // The numbers are unsigned: the client reports a falling count as a wrapped one, which this sum wraps back.
    task.set_finish_count(task.finish_count() + event.add_count());
}

void FinishTask(Login_data& game, const Complete_task_event& event)
{
    Camp_data& island = *game.mutable_game_data()->mutable_camp_data();
    EntryOf(*island.mutable_task_data(), event.id()).set_is_completed(true);
    island.set_star(island.star() + 1);
    AddDiamonds(game, -int64_t(event.diamond_count()));
    if (event.has_reward_object()) Place(game, event.reward_object());
    if (event.has_reward_floating()) AddLootBall(game, event.reward_floating());
}

}  // namespace

const Subject desks::Tasks = {{
    {eCTS_GAMESER_CREATE_NEW_TASK, On(ReplaceTask)},
    {eCTS_GAMESER_UPDATE_TASK, On(CountProgress)},
    {eCTS_GAMESER_FINISH_TASK, On(FinishTask)},
}};
