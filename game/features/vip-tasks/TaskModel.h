#pragma once
#include <memory>
#include <vector>

#include "engine/core/Dict.h"
#include "engine/core/Event.h"
#include "game/features/vip-tasks/TaskGameData.h"

struct Deed;
namespace GameProto {
class Camp_data;
}

// Tasks lead the player through the game: three short goals at a time, on the island, in a chapter and in the festival.
// The map reports what happens, once a frame that is counted, and what is reached gives its reward there. Island tasks
// are chains that the server keeps.
class TaskModel {
public:
    using Task = std::shared_ptr<TaskGameData>;
    using TaskList = std::vector<Task>;

    static void BindEvent();
    static void LoadGameDataFromServer(const GameProto::Camp_data& camp);
    static void LoadGameDataFromCache();
    static void SaveTaskData();                     // those of the island, in the full save;
    static void SaveLevelTaskToPlayerProfile();     // those of chapters, when one is kept;
    static void SaveActivityTaskToPlayerProfile();  // those of the festival

    static const engine::Dict<int32_t, Task>& AllTaskDic();
    static const TaskList& CurrentTaskList();  // those of the map that is on, in the order of their places
    static int32_t ChapterGetStarCount();      // how many of them are done, in a chapter
    static int32_t BaseCampStarCount();        // and on the island

    static void Hear(const Deed& deed);
    // Something happened that tasks may count; for what happens to an object, with its id.
    static void RecordOperateWithTaskType(TaskType type, int32_t count);
    static void RecordOperateWithTaskTag(TaskType type, int32_t itemID, int32_t count);
    static void Update();

    // False when it cannot be skipped, or not at this price.
    static bool CompleteTaskWithDiamond(TaskGameData& task);
    // Puts the next one of its chain in a completed task's place. Null at the end of the chain. The new one may be
    // complete at once.
    static Task RefreshTheTask(TaskGameData& task);

    // Chapters and the festival name their tasks once their map stands. Of a game that is resumed they go on; those
    // that the server has seen done stay so.
    static void ShowLevelTasks(const std::vector<int32_t>& taskList, bool isResumed,
                               const std::vector<int32_t>& doneOnServer = {});
    static void LeaveLevel(bool isKept);  // to be resumed

    static engine::Event<TaskGameData&>& Event_OneTaskCompleted();
    static engine::Event<TaskGameData&>& Event_OneTaskRefresh();  // with the new one
    static engine::Event<TaskGameData&>& Event_TaskCountChanged();
    static engine::Event<>& Event_TaskInitializeOver();  // there are other tasks, or none
};
