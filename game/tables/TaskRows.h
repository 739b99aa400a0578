#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "game/tables/Loot.h"

// A task. The panel shows up to three at a time, at their showPos; nextTask follows when one is done.
struct TaskData {
    int32_t id = 0;
    int32_t name = 0;
    int32_t level = 0;  // 0: on the island, 10000 to 19999: of a festival, else of that chapter
    int32_t showPos = 0;
    int32_t index = 0;
    int32_t nextTask = 0;
    int32_t targetType = 0;   // a TaskType
    int32_t tragetIndex = 0;  // the map object that counts
    int32_t targetTag = 0;    // or the tag of all map objects that count
    int32_t tagText = 0;
    int32_t count = 0;
    int32_t skipNeed = 0;  // gems
    OutputData reward;
    std::string taskIcon;
    int32_t describe = 0;
    int32_t helpText = 0;
};
RECORD(TaskData, id, name, level, showPos, index, nextTask, targetType, tragetIndex, targetTag, tagText, count,
       skipNeed, reward, taskIcon, describe, helpText)

struct DailyChestsData {
    int32_t id = 0;
    int32_t index = 0;
};
RECORD(DailyChestsData, id, index)

struct DailyTransactionData {
    int32_t id = 0;
    int32_t count = 0;
    int32_t weight = 0;
    int32_t needItem = 0;
    std::vector<int32_t> needCount;
    OutputData rewardItems;
    int32_t rewardCount = 0;
    int32_t extraRewardRate = 0;
    OutputData extraRewardItem;
    int32_t extraRewardCount = 0;
};
RECORD(DailyTransactionData, id, count, weight, needItem, needCount, rewardItems, rewardCount, extraRewardRate,
       extraRewardItem, extraRewardCount)
