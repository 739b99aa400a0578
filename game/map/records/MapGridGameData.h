#pragma once
#include "engine/assets/Record.h"

// One cell as maps are written and saved.
struct MapGridGameData {
    int32_t x = 0;
    int32_t y = 0;
    int32_t hasTerrain = 0;         // 0 none, 1 land, 2 a bridge
    int32_t hasVegetation = 0;      // id of what grows here
    int32_t vegetationHue = 0;      // of dead land
    int32_t entityId = 0;           // of the object that stands here with its first cell
    int32_t purificationLevel = 0;  // row of its dead land, 0 for healthy land
    int32_t sealLockId = 0;

    bool operator==(const MapGridGameData&) const = default;
};
RECORD(MapGridGameData, x, y, hasTerrain, hasVegetation, vegetationHue, entityId, purificationLevel, sealLockId)

// How far one cell is healed.
struct PurificationData {
    int32_t x = 0;
    int32_t y = 0;
    int32_t value = 0;

    bool operator==(const PurificationData&) const = default;
};
RECORD(PurificationData, x, y, value)
