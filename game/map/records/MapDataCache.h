#pragma once
#include "game/map/records/MapGridGameData.h"
#include "game/map/records/MapObjectGameData.h"

// The form in which maps are saved, in three parts: the cells, how far each cell is cured, and the objects. The island,
// all chapters and festivals use it, and so do the maps that come with the game.
struct MapDataCache {
    int32_t width = 0;
    int32_t height = 0;
    std::vector<MapGridGameData> playerDataList;
    engine::Json mapDataArray;  // always null, but part of the saved form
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

// The objects by their keys.
struct EntityAndMonsterDataTempCache {
    int32_t chapterIndex = 0;
    engine::Dict<MapObjectGameDataKey, MapObjectGameData> dict;
};
