#pragma once
#include <optional>
#include <vector>

#include "engine/Names.h"
#include "game/storage/LocallySaveTaskData.h"

struct TaskData;

// What a task counts. The numbers are those of TaskData::targetType.
enum class TaskType : int32_t {
    Merge = 1,
    Collect,
    FiveMerge,
    Get,
    PlaceMonster,
    Have,  // includes what was on the map before the task began
    Click,
    HavePurifiedTerrain,
    PurifyTerrain,
    NaturalDeath,
    PurifyAllTerrain,
    MergeOnDeathTrap,
    GetScore,
    PurifyTerrainWithMerge,
    Destroy,
    Kill,
};

// A task in play: how far the player has come with it, and what it gives.
class TaskGameData {
public:
    static constexpr int32_t Task_Tip_Limit = 5;

    explicit TaskGameData(const TaskData& row);  // a new task, with a random reward
    TaskGameData(const TaskData& row, const LocallySaveTaskData& saved);
    LocallySaveTaskData Saved() const;

    const TaskData& TableData() const { return *tableData; }
    bool IsOfIsland() const;
    bool IsOfFestival() const;

    int32_t CurrentCount() const { return currentCount; }
    void SetCurrentCount(int32_t count);  // completes the task at TotalCount; a completed task counts no further
    int32_t TotalCount() const { return totalCount; }
    void SetTotalCount(int32_t count);  // also sets the counts at which a progress tip is shown
    bool IsCompleted() const { return isCompleted; }
    bool CanRefresh() const;  // completed, and there is a next task to take its place
    int32_t RewardID() const { return rewardID; }

    // The count at which the next progress tip is shown; nullopt after the last one. A task has at most five tips.
    std::optional<float> CurrentTipNeedValue() const;
    void NextTip() { currentTipCount++; }

    std::string TaskDes() const;
    std::shared_ptr<const Sprite> TargetSprite() const;

    int32_t recordCount = 0;  // the count that the task window has shown last
    bool useDiamond = false;  // the player pays gems to complete the task

    Event<TaskGameData&> Event_OnCompleteTask;
    Event<TaskGameData&, int32_t> Event_OnChangeTaskCount;

private:
    const TaskData* tableData;
    int32_t currentCount = 0, totalCount = 0;
    bool isCompleted = false;
    int32_t rewardID = 0;
    std::vector<float> tips;     // the counts at which a progress tip is shown
    size_t currentTipCount = 0;  // the place in tips of the next one to show
};
