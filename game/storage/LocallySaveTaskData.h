#pragma once
#include "engine/assets/Record.h"

// How far the player has come with a task.
struct LocallySaveTaskData {
    int32_t taskID = 0;
    int32_t taskCount = 0;
    bool isCompleted = false;
    int32_t rewardID = 0;
    int32_t recordCount = 0;

    bool operator==(const LocallySaveTaskData&) const = default;
};
RECORD(LocallySaveTaskData, taskID, taskCount, isCompleted, rewardID, recordCount)
