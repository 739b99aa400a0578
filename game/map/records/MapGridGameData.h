#pragma once
#include "engine/assets/Record.h"

// One cell of a saved map.
struct MapGridGameData {
    int32_t x = 0;
    int32_t y = 0;
    int32_t hasTerrain = 0;         // 0 none, 1 land, 2 a bridge
    int32_t hasVegetation = 0;      // id of a VegetationData, 0 for none
    int32_t vegetationHue = 0;      // not read; the game uses the hue of the VegetationData
    int32_t entityId = 0;           // table id of the object whose anchor is this cell
    int32_t purificationLevel = 0;  // id of a DeadLandData, 0 for cured land
    int32_t sealLockId = 0;         // id of the locked area, 0 for none

    bool operator==(const MapGridGameData&) const = default;
};
RECORD(MapGridGameData, x, y, hasTerrain, hasVegetation, vegetationHue, entityId, purificationLevel, sealLockId)

// How far one dead cell is cured.
struct PurificationData {
    int32_t x = 0;
    int32_t y = 0;
    int32_t value = 0;

    bool operator==(const PurificationData&) const = default;
};
RECORD(PurificationData, x, y, value)
