#pragma once
#include <memory>
#include <vector>

#include "engine/core/Dict.h"
#include "engine/core/Event.h"
#include "game/features/tasks/TaskGameData.h"

struct Deed;
namespace GameProto {
class Camp_data;
}

// The player's tasks: three short goals at a time, on the island, in a chapter and in the festival. The map reports
// what happens, and once a frame the tasks count it. A completed task puts its reward onto the map. The island's tasks
// form chains, and their progress is kept by the server.
class TaskModel {
public:
    using Task = std::shared_ptr<TaskGameData>;
    using TaskList = std::vector<Task>;

    static void LoadGameDataFromServer(const GameProto::Camp_data& camp);
    static void LoadGameDataFromCache();
    static void SaveTaskData();                     // tasks of the island, in the full save
    static void SaveLevelTaskToPlayerProfile();     // tasks of chapters, whenever a chapter is saved
    static void SaveActivityTaskToPlayerProfile();  // tasks of the festival

    static const engine::Dict<int32_t, Task>& AllTaskDic();
    static const TaskList& CurrentTaskList();  // tasks of the map in play, by place
    static int32_t ChapterGetStarCount();      // completed tasks of the chapter in play; 0 outside chapters
    static int32_t BaseCampStarCount();        // completed tasks of the island; 0 away from it

    static void Hear(const Deed& deed);
    // Report that something happened which tasks may count. The second one is for what happens to a map object with the
    // id `itemID`.
    static void RecordOperateWithTaskType(TaskType type, int32_t count);
    static void RecordOperateWithTaskTag(TaskType type, int32_t itemID, int32_t count);
    static void Update();

    // Completes a task for gems. False when the task cannot be skipped or the player has too few gems.
    static bool CompleteTaskWithDiamond(TaskGameData& task);
    // Replaces a completed task by the next one of its chain and returns the new task, which may be complete at once.
    // Null at the end of the chain.
    static Task RefreshTheTask(TaskGameData& task);

    static void ShowIslandTasks();  // when the island is ready
    // Sets the tasks of a chapter or of the festival when its map is ready. In a resumed game the tasks go on from
    // their saved progress. Tasks that the server knows as done stay done.
    static void ShowLevelTasks(const std::vector<int32_t>& taskList, bool isResumed,
                               const std::vector<int32_t>& doneOnServer = {});
    static void LeaveLevel(bool isKept);  // isKept: the player can resume this game, so its tasks are kept

    static inline engine::GameEvent<TaskGameData&> Event_OneTaskCompleted;
    static inline engine::GameEvent<TaskGameData&> Event_OneTaskRefresh;  // passes the new task
    static inline engine::GameEvent<TaskGameData&> Event_TaskCountChanged;
    // The current tasks have been replaced; there may be none.
    static inline engine::GameEvent<> Event_TaskInitializeOver;
};
