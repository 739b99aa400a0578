#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/assets/Record.h"

// A part of the handbook.
struct ChainGroupData {
    int32_t id = 0;  // a value of the enum Handbook
    int32_t name = 0;
    std::vector<int32_t> items;  // ids of ChainTypeData, in the order in which they are shown
    std::string imagePath;
};
RECORD(ChainGroupData, id, name, items, imagePath)

// A merge chain: its map objects from the first to the last.
struct ChainTypeData {
    int32_t id = 0;
    int32_t name = 0;
    int32_t ilustrationID = 0;  // the part of the handbook that shows the chain
    std::vector<int32_t> illustrationList;
};
RECORD(ChainTypeData, id, name, ilustrationID, illustrationList)

// One of the rewards that the handbook gives one after another.
struct ChainRewardData {
    int32_t id = 0;
    int32_t putIn = 0;  // the series of rewards to which this one belongs
    int32_t type = 0;   // 1: given for needScore points; else for unlocking the dragon `condition`
    int32_t needScore = 0;
    int32_t condition = 0;
    std::vector<int32_t> reward;  // id, count, id, count
    int32_t nextId = 0;
    std::string icon;
};
RECORD(ChainRewardData, id, putIn, type, needScore, condition, reward, nextId, icon)

// What it takes to evolve dragons into one of a higher kind: the dragons, and an amount of a currency.
struct MonsterEvolveData {
    int32_t id = 0;
    int32_t target = 0;
    std::vector<int32_t> material;        // three pairs: map object, count
    std::vector<int32_t> evolveMaterial;  // a currency and its amount
    int32_t icon = 0;
};
RECORD(MonsterEvolveData, id, target, material, evolveMaterial, icon)
