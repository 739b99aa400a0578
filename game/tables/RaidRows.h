#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "game/tables/Loot.h"

// A grade that raiders reach with needScore trophies. Rows go from the lowest grade to the highest.
struct RankData {
    int32_t id = 0;
    int32_t name = 0;
    int32_t needScore = 0;
    int32_t kValue = 0;       // factor for the trophies that a raid brings or costs
    int32_t dropSegment = 0;  // the grade to which players fall at the beginning of a week
    int32_t rankChest = 0;    // the map object that the player gets every day
    OutputData reward;
    std::vector<int32_t> count;
};
RECORD(RankData, id, name, needScore, kValue, dropSegment, rankChest, reward, count)

// The rewards for a range of places in a ranking.
struct RankRewardData {
    int32_t id = 0;
    int32_t rankID = 0;
    std::vector<int32_t> range;  // first and last place; the range from 5001 has no end
    int32_t rangeText = 0;
    std::vector<int32_t> reward1;
    std::vector<int32_t> reward2;
    std::vector<int32_t> reward3;
};
RECORD(RankRewardData, id, rankID, range, rangeText, reward1, reward2, reward3)

// A shield against raids.
struct ShieldData {
    int32_t id = 0;
    std::string name;
    int32_t time = 0;  // seconds
    int32_t cost = 0;
};
RECORD(ShieldData, id, name, time, cost)

// The reward for winning `num` raids in a day.
struct PlunderRewardData {
    int32_t id = 0;
    int32_t num = 0;
    std::vector<int32_t> gem;
    std::vector<int32_t> evolvingGem;
    std::vector<int32_t> itemNum;  // number of draws from ItemList
    int32_t icon = 0;
    OutputData ItemList;
};
RECORD(PlunderRewardData, id, num, gem, evolvingGem, itemNum, icon, ItemList)

// What a monster shoots.
struct BulletInfoData {
    int32_t id = 0;
    int32_t type = 0;
    std::string templateAsset;
    std::string hitEffect;
    std::string sound;
};
RECORD(BulletInfoData, id, type, templateAsset, hitEffect, sound)
