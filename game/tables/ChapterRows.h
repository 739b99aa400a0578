#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "game/tables/Loot.h"

// A chapter. Row 0 is the island, whose wind and shop are described here too.
struct LevelData {
    int32_t id = 0;
    int32_t name = 0;
    int32_t needAP = 0;
    bool challengeLevel = false;
    int32_t finishCondition = 0;  // the map object that is the goal
    int32_t needCount = 0;
    std::vector<int32_t> unlockLevelList;
    std::vector<int32_t> productList;  // ids of ShopData
    std::vector<int32_t> taskList;
    int32_t diamondCap = 0;                // gems that taps can give in one run
    std::vector<int32_t> challengeReward;  // per stage: the prize, a map object, and the gems for doubling it
    std::vector<int32_t> chestList;        // ids of TimedChestData
    // Contents of the cards that a won chapter offers: free ones, and the first to the fourth that the player buys.
    // freeReward2 and payReward5 are for the cards that he leaves.
    OutputData freeReward1;
    OutputData freeReward2;
    OutputData payReward1;
    OutputData payReward2;
    OutputData payReward3;
    OutputData payReward4;
    OutputData payReward5;
    std::vector<int32_t> rewardShow;
    OutputData windItems;
    std::vector<float> windOutputSpeed;
    std::vector<int32_t> windOutputInterval;
    std::vector<int32_t> windOutputCount;
    std::vector<int32_t> windInterval;
    int32_t challengeLevel1 = 0;  // seconds for each challenge stage
    int32_t challengeLevel2 = 0;
    int32_t challengeLevel3 = 0;
    int32_t normalLevel1 = 0;  // scores from which more trees grow when the chapter is won
    int32_t normalLevel2 = 0;
    int32_t normalLevel3 = 0;
    int32_t stageReward = 0;  // the map object that the player gets for several wins
    OutputData levelSpawn;    // the trees that grow when the chapter is won
    std::string imagePath;
    int32_t hasEnemy = 0;
    std::string fileName;  // not read: a chapter's map has the chapter's id as its name
    std::vector<int32_t> cameraPos;
};
RECORD(LevelData, id, name, needAP, challengeLevel, finishCondition, needCount, unlockLevelList, productList, taskList,
       diamondCap, challengeReward, chestList, freeReward1, freeReward2, payReward1, payReward2, payReward3, payReward4,
       payReward5, rewardShow, windItems, windOutputSpeed, windOutputInterval, windOutputCount, windInterval,
       challengeLevel1, challengeLevel2, challengeLevel3, normalLevel1, normalLevel2, normalLevel3, stageReward,
       levelSpawn, imagePath, hasEnemy, fileName, cameraPos)

// A chest that opens some time after the player has started it.
struct TimedChestData {
    int32_t id = 0;
    int32_t type = 0;
    int32_t weight = 0;
    int32_t unlockTime = 0;
    int32_t skipNeedDiamond = 0;
    int32_t outputIndex = 0;  // the map object inside
};
RECORD(TimedChestData, id, type, weight, unlockTime, skipNeedDiamond, outputIndex)

// A level of the large festival's own chapter.
struct EventLevelData {
    int32_t id = 0;  // the last four digits are the festival's month and the level's number
    int32_t month = 0;
    int32_t type = 0;
    int32_t name = 0;
    int32_t eventLevel = 0;
    int32_t nextLevel = 0;
    std::vector<int32_t> productList;
    std::vector<int32_t> taskList;
    OutputData windItems;
    std::vector<float> windOutputSpeed;
    std::vector<int32_t> windOutputInterval;
    std::vector<int32_t> windOutputCount;
    std::vector<int32_t> windInterval;
    std::string fileName;
    std::vector<int32_t> cameraPos;
};
RECORD(EventLevelData, id, month, type, name, eventLevel, nextLevel, productList, taskList, windItems, windOutputSpeed,
       windOutputInterval, windOutputCount, windInterval, fileName, cameraPos)
