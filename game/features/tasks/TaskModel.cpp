#include "game/features/tasks/TaskModel.h"

#include <network.pb.h>

#include <deque>

#include "engine/core/Log.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/audio/SoundMgr.h"
#include "game/core/Debug.h"
#include "game/core/Deeds.h"
#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/map/entities/MapObject.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/loot/Deliver.h"
#include "game/map/loot/TrophyBallMgr.h"
#include "game/map/MapMgr.h"
#include "game/map/records/DataConvert.h"
#include "game/net/NetAPIDef.h"
#include "game/net/NetMgr.h"
#include "game/presentation/AnimMgr.h"
#include "game/purse/PlayerModel.h"
#include "game/storage/LocalCache.h"
#include "game/storage/PlayerProfile.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/tables/TaskRows.h"

using namespace GameProto;
using Task = TaskModel::Task;
using TaskList = TaskModel::TaskList;

namespace {

// Something that happened on the map: its kind, the object concerned, and how often it happened.
struct RecordTaskData {
    TaskType typeID;
    int32_t itemID = 0;
    int32_t itemCount = 0;
};

struct State : Owner {
    Dict<int32_t, Task> allTaskDic;
    TaskList currentTaskList;
    // The game state to which currentTaskList belongs. In other states nothing is counted.
    GameState taskGameState = GameState::LoginModel;
    std::deque<RecordTaskData> recordTaskQueue;
};
PerGame<State> S;

bool IsKnown(const TaskGameData& task)
{
    const Task* known = S().allTaskDic.Find(task.TableData().id);
    return known && known->get() == &task;
}

// ---- counting

int32_t CuredTerrain() { return int32_t(MapMgr::GetCuredTerrain().size()); }

// Objects that the task names by their id count only on cured land, those that it names by a tag anywhere.
int32_t CountOnMap(const TaskData& task)
{
    int32_t count = 0;
    for (const auto& [id, objects] : MapMgr::EntityMapObjectDic()) {
        const MapObjectData* row = TableDataMgr::GetSingleMapObjectData(id);
        if (task.tragetIndex) {
            if (id != task.tragetIndex) continue;
            count += int32_t(std::ranges::count_if(objects, [](const MapObject* one) { return one->IsPurified(); }));
        } else if (row && task.targetTag) {
            count += int32_t(objects.size()) * int32_t(std::ranges::count(row->targetTag, task.targetTag));
        }
    }
    return count;
}

int32_t TotalOf(const TaskData& row)
{
    return TaskType(row.targetType) == TaskType::PurifyAllTerrain ? MapMgr::EffectiveBlocksCount() : row.count;
}

// Some tasks also count what is on the map when they begin, and may be complete at once.
void SetTaskInitCurrentCount(TaskGameData& task)
{
    switch (TaskType(task.TableData().targetType)) {
        case TaskType::Have:
            return task.SetCurrentCount(CountOnMap(task.TableData()));
        case TaskType::HavePurifiedTerrain:
        case TaskType::PurifyAllTerrain:
            return task.SetCurrentCount(CuredTerrain());
        default:
            // An update may ask for less than the player has done already.
            if (task.CurrentCount() >= task.TotalCount()) task.SetCurrentCount(task.TotalCount());
    }
}

void ChangeTaskCount(TaskGameData& task, int32_t count)
{
    if (!IsKnown(task)) return Debug::LogErrorFormat("任务列表中不存在此任务:{0}", task.TableData().id);
    bool isWholeMap = TaskType(task.TableData().targetType) == TaskType::PurifyAllTerrain;
    task.SetCurrentCount(isWholeMap ? CuredTerrain() : task.CurrentCount() + count);
}

bool Concerns(const RecordTaskData& record, const TaskData& task)
{
    if (TaskType(task.targetType) != record.typeID) return false;
    if (!record.itemID || task.tragetIndex == record.itemID) return true;
    const MapObjectData* item = TableDataMgr::GetSingleMapObjectData(record.itemID);
    return item && std::ranges::find(item->targetTag, task.targetTag) != item->targetTag.end();
}

void Record(RecordTaskData happened)
{
    State& s = S();
    if (GlobalVariable::GameState() != s.taskGameState || MapMgr::IsMapInitialzeLoading()) return;
    for (RecordTaskData& known : s.recordTaskQueue) {
        if (known.typeID != happened.typeID || known.itemID != happened.itemID) continue;
        known.itemCount += happened.itemCount;
        return;
    }
    s.recordTaskQueue.push_back(happened);
}

// ---- what a task gives

void FinishLevelTask(const TaskGameData& task)
{
    if (!task.useDiamond) return;
    PlayerModel::ChangePlayerDataSendServer(MATERIAL_DIAMOND, ECMT_LEVEL_SKIP_TASK, -task.TableData().skipNeed);
}

void FinishIslandTask(const TaskGameData& task, const Delivered& reward)
{
    const TaskData& row = task.TableData();
    PlayerModel::ChangePlayerData(PlayerDataType::TaskStar, 1);
    Complete_task_event event;
    event.set_id(uint32_t(row.id));
    if (task.useDiamond) {
        event.set_diamond_count(uint32_t(row.skipNeed));
        PlayerModel::ChangePlayerData(PlayerDataType::CurrentGem, -row.skipNeed);
    }
    if (reward.ball) *event.mutable_reward_floating() = DataConvert::GetMapObjectData(*reward.ball);
    if (!reward.onCells.empty()) *event.mutable_reward_object() = DataConvert::GetAddObjData(*reward.onCells[0]);
    AnalyticsModel::UserDefineEvent(SelfEvent::TASK_FINISH_COUNT);
    NetMgr::CacheSend(NetAPIDef::eCTS_GAMESER_FINISH_TASK, &event);
}

// Puts the reward onto the first free cell of the map, which may be out of view, or else into a loot ball. Both come
// from the middle of the view, so that the player sees what he gets, and where it goes.
Delivered GiveReward(int32_t id)
{
    const MapObjectData* row = TableDataMgr::GetSingleMapObjectData(id);
    if (!row) return {};
    std::vector<MapGrid*> room = MapMgr::GetPlacableGrids(Point(0, 0), *row);
    MapObject* object = room.empty() ? nullptr : MapMgr::AddMapObjectOnGrid(room[0]->point, id);
    const engine::Vec3 view = TrophyBallMgr::ViewCenter();
    if (!object) return {.ball = TrophyBallMgr::AddTrophyBall(view, {id})};
    AnimMgr::PlayMoveAnimation(*object, view, object->node->WorldPosition(), 0.5f);
    return {.onCells = {object}};
}

void Response_OnTaskCompleted(TaskGameData& task)
{
    SoundMgr::PlayFinishTask();
    SoundMgr::PlayStarAppear();
    Delivered reward = GiveReward(task.RewardID());
    task.IsOfIsland() ? FinishIslandTask(task, reward) : FinishLevelTask(task);
    TaskModel::Event_OneTaskCompleted().Raise(task);
    Debug::Log("Task", Format("任务{0}完成！，增加奖励{1}", task.TableData().id, task.RewardID()));
}

void Response_OnTaskCountChanged(TaskGameData& task, int32_t change)
{
    int32_t id = task.TableData().id;
    Debug::Log("Task", Format("任务：{0}的计数+{1}", id, change));
    if (task.IsOfIsland()) {
        Change_task_event event;
        event.set_id(uint32_t(id));
        event.set_add_count(uint32_t(change));  // a negative change wraps around
        NetMgr::CacheSend(NetAPIDef::eCTS_GAMESER_UPDATE_TASK, &event);
    }
    TaskModel::Event_TaskCountChanged().Raise(task);
}

// ---- which tasks there are

Task Watched(Task task)
{
    task->Event_OnChangeTaskCount.Add(&S(), Response_OnTaskCountChanged);
    task->Event_OnCompleteTask.Add(&S(), Response_OnTaskCompleted);
    return task;
}

void Clear()
{
    S().recordTaskQueue.clear();
    S().currentTaskList.clear();
    S().allTaskDic = {};
}

void Restore(const LocallySaveTaskData& saved)
{
    const TaskData* row = TableDataMgr::GetSingleTaskData(saved.taskID);
    if (!row || S().allTaskDic.Find(saved.taskID)) return;
    S().allTaskDic[saved.taskID] = Watched(std::make_shared<TaskGameData>(*row, saved));
}

void LoadLevelTaskFromPlayerPrefab()
{
    for (const std::string& saved : {PlayerProfile::LoadLevelTask(), PlayerProfile::LoadActivityTask()}) {
        if (saved.empty()) continue;
        // Damaged data costs the progress of these tasks, but must not stop the login.
        engine::Guard("the saved tasks", [&] {
            for (const auto& one : engine::FromJson<std::vector<LocallySaveTaskData>>(saved)) Restore(one);
        });
    }
}

template <class F>
std::string TasksToJson(F isWanted)
{
    std::vector<LocallySaveTaskData> saved;
    for (const auto& [id, task] : S().allTaskDic) {
        if (isWanted(*task)) saved.push_back(task->Saved());
    }
    return engine::ToJson(saved);
}

void AddCurrentTask(Task task)
{
    task->SetTotalCount(TotalOf(task->TableData()));
    S().currentTaskList.push_back(std::move(task));
}

void RemoveCurrentTasks()
{
    State& s = S();
    s.currentTaskList.clear();
    s.recordTaskQueue.clear();
    s.taskGameState = GlobalVariable::GameState();
}

// Begins the current tasks once all of them are in the list.
void BeginCurrentTasks()
{
    for (const Task& task : TaskList(S().currentTaskList)) SetTaskInitCurrentCount(*task);
    TaskModel::Event_TaskInitializeOver().Raise();
}

int32_t CompletedCount(GameState mode)
{
    if (GlobalVariable::GameState() != mode) return 0;
    return int32_t(std::ranges::count_if(S().currentTaskList, [](const Task& task) { return task->IsCompleted(); }));
}

}  // namespace

// ---- loading and saving

void TaskModel::LoadGameDataFromServer(const Camp_data& camp)
{
    Clear();
    for (const Task_data& task : camp.task_data()) {
        Restore({.taskID = int32_t(task.id()),
                 .taskCount = int32_t(task.finish_count()),
                 .isCompleted = task.is_completed(),
                 .rewardID = int32_t(task.reward())});
    }
    LoadLevelTaskFromPlayerPrefab();
}

void TaskModel::LoadGameDataFromCache()
{
    Clear();
    for (auto row : LocalCache::LoadTable("task_data")) {
        const TaskData* task = TableDataMgr::GetSingleTaskData(row["taskID"].Int());
        if (!task || task->level != 0) continue;
        Restore({.taskID = task->id,
                 .taskCount = row["currentCount"].Int(),
                 .isCompleted = row["isCompleted"].Int() == 1,
                 .rewardID = row["rewardID"].Int(),
                 .recordCount = row["recordCount"].Int()});
    }
    LoadLevelTaskFromPlayerPrefab();
}

void TaskModel::SaveTaskData()
{
    engine::Database& store = LocalCache::Store();
    store.Execute("DELETE FROM task_data");
    for (const auto& [id, task] : S().allTaskDic) {
        if (!task->IsOfIsland()) continue;
        store.Run("REPLACE INTO task_data VALUES (?, ?, ?, ?, ?)", id, task->CurrentCount(), task->recordCount,
                  task->IsCompleted(), task->RewardID());
    }
}

void TaskModel::SaveLevelTaskToPlayerProfile()
{
    auto isOfChapter = [](const TaskGameData& task) { return !task.IsOfIsland() && !task.IsOfFestival(); };
    PlayerProfile::SaveLevelTask(TasksToJson(isOfChapter));
}

void TaskModel::SaveActivityTaskToPlayerProfile()
{
    PlayerProfile::SaveActivityTask(TasksToJson([](const TaskGameData& task) { return task.IsOfFestival(); }));
}

const Dict<int32_t, Task>& TaskModel::AllTaskDic() { return S().allTaskDic; }
const TaskList& TaskModel::CurrentTaskList() { return S().currentTaskList; }
int32_t TaskModel::ChapterGetStarCount() { return CompletedCount(GameState::LevelModel); }
int32_t TaskModel::BaseCampStarCount() { return CompletedCount(GameState::MainSceneMode); }

// ---- progress

void TaskModel::Hear(const Deed& deed)
{
    auto count = [&](TaskType type) { RecordOperateWithTaskTag(type, deed.id, 1); };
    switch (deed.what) {
        case Deed::Gained:
            count(TaskType::Have);
            return count(TaskType::Get);
        case Deed::TapGave:
            return count(TaskType::Click);
        case Deed::OrderCarriedOut:
            return count(TaskType::PlaceMonster);
        case Deed::Harvested:
            return count(TaskType::Collect);
        case Deed::Merged:
            count(TaskType::Merge);
            if (deed.count == 5) count(TaskType::FiveMerge);
            return;
        case Deed::MergedOnDeadLand:
            count(TaskType::MergeOnDeathTrap);
            return RecordOperateWithTaskType(TaskType::PurifyTerrainWithMerge, deed.count);
        case Deed::CellCured:
            RecordOperateWithTaskType(TaskType::PurifyTerrain, 1);
            RecordOperateWithTaskType(TaskType::HavePurifiedTerrain, 1);
            [[fallthrough]];
        case Deed::CellDarkened:
            return RecordOperateWithTaskType(TaskType::PurifyAllTerrain, 1);  // recounts the map's cured land
        case Deed::Faded:
            return count(TaskType::NaturalDeath);
        case Deed::Destroyed:
            return count(TaskType::Destroy);
        case Deed::Killed:
            return count(TaskType::Kill);
        case Deed::Scored:
            return RecordOperateWithTaskType(TaskType::GetScore, deed.count);
        default:
            return;
    }
}

void TaskModel::RecordOperateWithTaskType(TaskType type, int32_t count) { Record({type, 0, count}); }

void TaskModel::RecordOperateWithTaskTag(TaskType type, int32_t itemID, int32_t count)
{
    if (itemID) Record({type, itemID, count});
}

void TaskModel::Update()
{
    State& s = S();
    // The queue may grow meanwhile: a completed task gives its reward, which other tasks may count.
    while (!s.recordTaskQueue.empty()) {
        RecordTaskData record = s.recordTaskQueue.front();
        s.recordTaskQueue.pop_front();
        if (GlobalVariable::GameState() != s.taskGameState) continue;
        for (const Task& task : TaskList(s.currentTaskList)) {
            if (!task->IsCompleted() && Concerns(record, task->TableData())) ChangeTaskCount(*task, record.itemCount);
        }
    }
}

bool TaskModel::CompleteTaskWithDiamond(TaskGameData& task)
{
    int32_t id = task.TableData().id, price = task.TableData().skipNeed;
    if (!IsKnown(task)) {
        Debug::LogErrorFormat("完成未知任务，任务ID：{0}", id);
        return false;
    }
    if (task.IsCompleted() || price <= 0 || PlayerData::CurrentGem() < price) return false;
    task.useDiamond = true;
    task.SetCurrentCount(task.TotalCount());
    AnalyticsModel::UserDefineEvent(SelfEvent::TASK_SKIP_COUNT);
    AnalyticsModel::UserDefineEvent(SelfEvent::GENERAL_ACTIVITY_CLICK_SKIP_TASK, id);
    return true;
}

Task TaskModel::RefreshTheTask(TaskGameData& task)
{
    State& s = S();
    if (!task.CanRefresh()) return {};
    int32_t id = task.TableData().id;
    const TaskData* row = TableDataMgr::GetSingleTaskData(task.TableData().nextTask);
    if (!IsKnown(task) || !row) {
        Debug::LogErrorFormat("刷新未知的任务,任务ID:{0}", id);
        return {};
    }
    Task old = s.allTaskDic.At(id), next = Watched(std::make_shared<TaskGameData>(*row));
    old->Event_OnChangeTaskCount.Remove(&s, Response_OnTaskCountChanged);
    old->Event_OnCompleteTask.Remove(&s, Response_OnTaskCompleted);
    s.allTaskDic.Remove(id);
    s.allTaskDic[row->id] = next;
    std::ranges::replace(s.currentTaskList, old, next);
    Debug::Log("Task", Format("查错，刷新任务旧任务：{0}", id));

    if (s.taskGameState == GameState::MainSceneMode) {
        Create_task_event event;
        event.set_old_id(uint32_t(id));
        event.mutable_next_data()->set_id(uint32_t(row->id));
        event.mutable_next_data()->set_reward(uint32_t(next->RewardID()));
        NetMgr::CacheSend(NetAPIDef::eCTS_GAMESER_CREATE_NEW_TASK, &event);
    }
    Debug::Log("Task", Format("查错，刷新任务新任务：{0}", row->id));
    Event_OneTaskRefresh().Raise(*next);
    next->SetTotalCount(TotalOf(*row));
    SetTaskInitCurrentCount(*next);
    return next;
}

// ---- the tasks of a new map

void TaskModel::ShowIslandTasks()
{
    RemoveCurrentTasks();
    for (const auto& [id, task] : S().allTaskDic) {
        if (task->IsOfIsland()) AddCurrentTask(task);
    }
    // The server lists the tasks in the order in which they began, not by place.
    std::ranges::stable_sort(S().currentTaskList, {}, [](const Task& task) { return task->TableData().showPos; });
    BeginCurrentTasks();
}

void TaskModel::ShowLevelTasks(const std::vector<int32_t>& taskList, bool isResumed,
                               const std::vector<int32_t>& doneOnServer)
{
    RemoveCurrentTasks();
    State& s = S();
    for (int32_t id : taskList) {
        const TaskData* row = TableDataMgr::GetSingleTaskData(id);
        Task* kept = s.allTaskDic.Find(id);
        if (!row || (isResumed && !kept)) continue;
        if (std::ranges::find(doneOnServer, id) != doneOnServer.end()) {
            // Not passed to Watched, because this task has already given its reward.
            LocallySaveTaskData done = TaskGameData(*row).Saved();
            done.taskCount = TotalOf(*row);
            done.isCompleted = true;
            s.allTaskDic[id] = std::make_shared<TaskGameData>(*row, done);
        } else if (!isResumed) {
            s.allTaskDic[id] = Watched(std::make_shared<TaskGameData>(*row));
        }
        AddCurrentTask(s.allTaskDic.At(id));
    }
    BeginCurrentTasks();
}

void TaskModel::LeaveLevel(bool isKept)
{
    TaskList left = std::exchange(S().currentTaskList, {});
    for (const Task& task : left) {
        if (!isKept) S().allTaskDic.Remove(task->TableData().id);
    }
}
