#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "game/tables/Loot.h"

// One outcome of a lottery.
struct LotteryItemData {
    uint32_t rate = 0;  // a weight
    int32_t itemId = 0;
    int32_t type = 0;
    int32_t count = 0;
    bool operator==(const LotteryItemData&) const = default;
};
RECORD(LotteryItemData, rate, itemId, type, count)

struct LotteryOutputData {
    std::vector<LotteryItemData> lotteryItemDatas;

    const LotteryItemData* GetOutputResult() const;  // draws one by its weight; null if the list is empty
    bool operator==(const LotteryOutputData&) const = default;
};
RECORD(LotteryOutputData, lotteryItemDatas)

// A month's lottery, in single draws and in draws of ten.
struct LotteryData {
    int32_t id = 0;
    int32_t lotteryID = 0;
    int32_t costLottery = 0;         // tickets for a single draw
    int32_t lcLottery = 0;           // tickets for ten draws; lc means ten draws in the other names, too
    LotteryOutputData lcMustOutput;  // what the last of ten draws gives
    LotteryOutputData output;
    LotteryOutputData showOutput;
    std::vector<int32_t> grandPrize;
    int32_t oncePlayAddCount = 0;
    int32_t lcPlayAddCount = 0;
    std::vector<int32_t> stageOutput;  // three numbers per stage: points needed, reward id, count
};
RECORD(LotteryData, id, lotteryID, costLottery, lcLottery, lcMustOutput, output, showOutput, grandPrize,
       oncePlayAddCount, lcPlayAddCount, stageOutput)

// A pack of lottery tickets.
struct LotteryPriceData {
    int32_t id = 0;
    int32_t num = 0;
    int32_t costGem = 0;
    int32_t originalPrice = 0;
};
RECORD(LotteryPriceData, id, num, costGem, originalPrice)

// A level of the festival pass in one month: id is the level plus 100 times the month.
struct PassportData {
    int32_t id = 0;
    int32_t month = 0;
    int32_t needExp = 0;
    bool specialLevel = false;
    int32_t unlockLevel = 0;
    std::vector<int32_t> ordinaryReward;  // id, count, id, count
    std::vector<int32_t> superReward;
};
RECORD(PassportData, id, month, needExp, specialLevel, unlockLevel, ordinaryReward, superReward)

struct PassportActivationData {
    int32_t id = 0;  // 1: the normal pass, 2: the advanced one
    int32_t productId = 0;
    int32_t getLevel = 0;
};
RECORD(PassportActivationData, id, productId, getLevel)

// An offer of levels of the festival pass for gems.
struct PassportLevelData {
    int32_t id = 0;
    int32_t num = 0;
    int32_t costGem = 0;
    int32_t originalPrice = 0;
};
RECORD(PassportLevelData, id, num, costGem, originalPrice)

// A task of the exchange activity: the player hands over some map objects. A merge may create a new task.
struct ExchangeActivityTaskData {
    int32_t id = 0;
    std::vector<int32_t> needItem;  // map object, count
    int32_t needGem = 0;            // gems for each map object that the player lacks
    int32_t taskLevel = 0;
    int32_t weight = 0;
    int32_t scoreReward = 0;
};
RECORD(ExchangeActivityTaskData, id, needItem, needGem, taskLevel, weight, scoreReward)

struct ExchangeActivityRewardData {
    int32_t id = 0;
    int32_t needScore = 0;
};
RECORD(ExchangeActivityRewardData, id, needScore)

struct MergeEggActivityTaskData {
    int32_t id = 0;
    std::vector<int32_t> target;   // ids of the dragons that count
    std::vector<int32_t> needNum;  // for each stage the number needed, counted from the start of the activity
    int32_t quality = 0;
    std::vector<int32_t> rewardNum;
    int32_t text = 0;
    int32_t eggRate = 0;  // out of 10000
};
RECORD(MergeEggActivityTaskData, id, target, needNum, quality, rewardNum, text, eggRate)

struct ActivityBLevelUpData {
    int32_t level = 0;
    std::vector<int32_t> reward;
    int32_t needScore = 0;
};
RECORD(ActivityBLevelUpData, level, reward, needScore)

// What an easter egg says.
struct EggsEventData {
    int32_t id = 0;
    std::vector<int32_t> copyList;
};
RECORD(EggsEventData, id, copyList)
