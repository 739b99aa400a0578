#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/assets/Record.h"

struct Coordinate {
    int32_t x = 0;
    int32_t y = 0;
    bool operator==(const Coordinate&) const = default;
};
RECORD(Coordinate, x, y)

enum class MapUnlockDataType {
    None,  // the player cannot unlock it
    MonsterPowerUnlock,
    ConsumeDiamondUnlock,
    RechargeUnlock,
    MajorActivityB_ScoreUnlock,
    WhateverRechargeOrReachLevel,
};
ENUM_NAMES(MapUnlockDataType, None, MonsterPowerUnlock, ConsumeDiamondUnlock, RechargeUnlock,
           MajorActivityB_ScoreUnlock, WhateverRechargeOrReachLevel)

// An area of the island that opens as a whole.
struct MapUnlockData {
    int32_t id = 0;  // from 501 on for high-end areas
    MapUnlockDataType type = MapUnlockDataType::None;
    int32_t consume = 0;     // for ConsumeDiamondUnlock: gems that the player has to have spent in all
    int32_t purchaseID = 0;  // the PurchaseData to buy; for WhateverRechargeOrReachLevel the player's level instead
    int32_t count = 0;       // for MonsterPowerUnlock: dragon power needed
    std::vector<int32_t> commentReward;  // map object, count: a present, with which the game asks for a rating
    std::vector<int32_t> barPos;         // x, y of the cell where its sign stands
    std::vector<int32_t> area;           // x, y, x, y of its cells
    std::string sealLockTile;

    // High-end areas open for spent gems, a purchase or the player's level.
    bool IsHighEnd() const
    {
        using enum MapUnlockDataType;
        return type == ConsumeDiamondUnlock || type == RechargeUnlock || type == WhateverRechargeOrReachLevel;
    }
};
RECORD(MapUnlockData, id, type, consume, purchaseID, count, commentReward, barPos, area, sealLockTile)

// A colour of the ground: a shift of the hue, and factors for saturation and brightness.
struct VegetationData {
    int32_t id = 0;
    int32_t type = 0;
    std::string des;
    int32_t hueValue = 0;
    float saturation = 0;
    float brightness = 0;
};
RECORD(VegetationData, id, type, des, hueValue, saturation, brightness)

// A degree of dead land: its colours, the purification needed to heal a cell, and the experience that this gives.
struct DeadLandData {
    int32_t id = 0;
    float saturation = 0;
    float brightness = 0;
    bool ignorePure = false;  // purification does not cure it
    int32_t pureNeed1 = 0;
    int32_t exp = 0;
};
RECORD(DeadLandData, id, saturation, brightness, ignorePure, pureNeed1, exp)

// Fog over a cell, until one of the areas in `area` is unlocked.
struct FogData {
    int32_t id = 0;
    std::vector<int32_t> pos;
    std::vector<int32_t> area;
};
RECORD(FogData, id, pos, area)

struct TerrainData {
    int32_t index = 0;
    std::vector<int32_t> area;
};
RECORD(TerrainData, index, area)
