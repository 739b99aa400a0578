#pragma once
#include "game/map/records/MapGridGameData.h"
#include "game/map/records/MapObjectGameData.h"

// A map on its way into storage and back: its cells, how far each is healed, and all that stands on them. The island,
// every chapter and every festival chapter are kept in this form, and new maps come in it too.
struct MapDataCache {
    int32_t width = 0;
    int32_t height = 0;
    std::vector<MapGridGameData> playerDataList;
    engine::Json mapDataArray;  // always null, but always written
};
RECORD(MapDataCache, width, height, playerDataList, mapDataArray)

struct MapGridPurificationDataCache {
    std::vector<PurificationData> purificationList;  // in the order of the cells
};
RECORD(MapGridPurificationDataCache, purificationList)

struct EntityAndMonsterDataCache {
    int32_t chapterIndex = 0;  // 0 for the island
    std::vector<MapObjectGameData> entityList;
};
RECORD(EntityAndMonsterDataCache, chapterIndex, entityList)

// The objects by their keys, while a map is being built.
struct EntityAndMonsterDataTempCache {
    int32_t chapterIndex = 0;
    engine::Dict<MapObjectGameDataKey, MapObjectGameData> dict;
};
