#pragma once
#include "engine/core/Dict.h"
#include "engine/core/Math.h"
#include "game/map/records/MapObjectGameData.h"

// Loot balls in the player's database: those of the island, those of each chapter, and where they floated. The server
// knows the island's balls too, but neither their places nor how long their contents still need. Of combo balls it
// knows nothing.
class TrophyBallRows {
public:
    using Records = std::vector<MapObjectGameData>;

    static void SaveChapterTrophyball();
    static void SaveCampTrophyBall();
    static void SaveTrophyballPosition();
    static void SaveBatterballData();

    // A row that does not read is left out, with a line in the log.
    static engine::Dict<int32_t, Records> LoadChapterTrophyball();
    static Records LoadCampTrophyBall();
    static engine::Dict<int32_t, std::vector<engine::Vec3>> LoadTrophyballPosition();
    static engine::Dict<int32_t, Records> LoadBatterballs();  // combo balls, by chapter

    // An object as one flat JSON object, without what it holds. Rows keep such objects as texts within JSON.
    static engine::Json ToStoredObject(const MapObjectGameData& record);
    static MapObjectGameData FromStoredObject(engine::Json stored);
};
