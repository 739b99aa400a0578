#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "game/tables/Loot.h"

// A level of one of an alliance's two technologies.
struct AllianceScienceData {
    int32_t id = 0;
    int32_t type = 0;  // 1: attack, 2: hit points
    int32_t level = 0;
    int32_t currency = 0;
    int32_t cost = 0;                 // the sum of donations needed for the next level
    std::vector<int32_t> singleCost;  // the price of one donation, and that of ten at once
    int32_t attackIncrease = 0;
    int32_t hpIncrease = 0;
};
RECORD(AllianceScienceData, id, type, level, currency, cost, singleCost, attackIncrease, hpIncrease)

// A level of an alliance, and the limits that it sets.
struct LeagueLevelData {
    int32_t id = 0;
    int32_t technologyCeiling = 0;
    int32_t needPassBossLevel = 0;
    int32_t bossLevelCeiling = 0;
    int32_t memberCeiling = 0;
};
RECORD(LeagueLevelData, id, technologyCeiling, needPassBossLevel, bossLevelCeiling, memberCeiling)

// An item that the alliance's shop may pick at random.
struct LeagueShopData {
    int32_t id = 0;
    int32_t index = 0;  // the map object that is sold
    int32_t weight = 0;
    int32_t price = 0;
    int32_t startStarCount = 0;  // only for players with startStarCount to endStarCount stars; 0: for all
    int32_t endStarCount = 0;
    int32_t number = 0;
    int32_t basePrice = 0;
    int32_t currency = 0;
    int32_t needItemID = 0;
    int32_t needLeagueLevel = 0;
};
RECORD(LeagueShopData, id, index, weight, price, startStarCount, endStarCount, number, basePrice, currency, needItemID,
       needLeagueLevel)

// A stage of the alliance's fights with bosses, and the rewards for beating its boss.
struct BossLevelData {
    int32_t id = 0;
    int32_t bossId = 0;
    OutputData output1;
    std::vector<int32_t> count1;
    OutputData output2;
    std::vector<int32_t> count2;
    std::vector<int32_t> output3;  // id, count
    std::vector<int32_t> output4;
    int32_t rankRewardID = 0;
};
RECORD(BossLevelData, id, bossId, output1, count1, output2, count2, output3, output4, rankRewardID)

// How the boss of a stage fights.
struct BossAttributesData {
    int32_t id = 0;
    int32_t bossId = 0;
    int32_t type = 0;
    float moveSpeed = 0;
    int64_t bloodVolume = 0;
    std::vector<float> attackDistance;
    float bulletSpeed = 0;
    float frontTime = 0;
    float rearTime = 0;
    int32_t bulletCount = 0;
    float skeletonShootTime = 0;
    float skeletonFrontTime = 0;
    int32_t bulletDamage = 0;
    int32_t bulletId = 0;
    float scale = 0;
    float pos = 0;
};
RECORD(BossAttributesData, id, bossId, type, moveSpeed, bloodVolume, attackDistance, bulletSpeed, frontTime, rearTime,
       bulletCount, skeletonShootTime, skeletonFrontTime, bulletDamage, bulletId, scale, pos)

// Rewards for a range of places in the ranking of players by the damage that they have done to a boss.
struct LeagueBossRankData {
    int32_t id = 0;
    int32_t rankID = 0;
    std::vector<int32_t> range;
    int32_t rangeText = 0;
    std::vector<int32_t> reward1;  // id, count, id, count
    std::vector<int32_t> reward2;
    std::vector<int32_t> reward3;
};
RECORD(LeagueBossRankData, id, rankID, range, rangeText, reward1, reward2, reward3)

// Rewards for a range of places in the ranking of alliances.
struct LeagueRankData : LeagueBossRankData {};
