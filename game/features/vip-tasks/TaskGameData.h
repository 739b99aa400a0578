#pragma once
#include <optional>
#include <vector>

#include "engine/Names.h"
#include "game/storage/LocallySaveTaskData.h"

struct TaskData;

// What a task counts. The numbers are those of its table row.
enum class TaskType : int32_t {
    Merge = 1,
    Collect,
    FiveMerge,
    Get,
    PlaceMonster,
    Have,  // also what stood there before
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

    explicit TaskGameData(const TaskData& row);  // a new one, which draws its reward
    TaskGameData(const TaskData& row, const LocallySaveTaskData& saved);
    LocallySaveTaskData Saved() const;

    const TaskData& TableData() const { return *tableData; }
    bool IsOfIsland() const;
    bool IsOfFestival() const;

    int32_t CurrentCount() const { return currentCount; }
    void SetCurrentCount(int32_t count);  // the last one completes the task, and then it counts no further
    int32_t TotalCount() const { return totalCount; }
    void SetTotalCount(int32_t count);  // and what is told on the way there
    bool IsCompleted() const { return isCompleted; }
    bool CanRefresh() const;  // another one may take its place
    int32_t RewardID() const { return rewardID; }

    // The player hears of the progress a few times. Nothing once all has been told.
    std::optional<float> CurrentTipNeedValue() const;
    void NextTip() { currentTipCount++; }

    std::string TaskDes() const;
    std::shared_ptr<const Sprite> TargetSprite() const;

    int32_t recordCount = 0;  // what the task window has shown
    bool useDiamond = false;  // the player pays for its end

    Event<TaskGameData&> Event_OnCompleteTask;
    Event<TaskGameData&, int32_t> Event_OnChangeTaskCount;

private:
    const TaskData* tableData;
    int32_t currentCount = 0, totalCount = 0;
    bool isCompleted = false;
    int32_t rewardID = 0;
    std::vector<float> tips;
    size_t currentTipCount = 0;
};
