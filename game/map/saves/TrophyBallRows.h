#pragma once
#include "engine/core/Dict.h"
#include "engine/core/Math.h"
#include "game/map/records/MapObjectGameData.h"

// Saves loot balls and combo balls in the player's database. The server knows the island's loot balls too, but neither
// their positions nor the timers of their contents. It knows no combo balls.
class TrophyBallRows {
public:
    using Records = std::vector<MapObjectGameData>;

    static void SaveChapterTrophyball();
    static void SaveCampTrophyBall();
    static void SaveTrophyballPosition();
    static void SaveBatterballData();

    // Rows that cannot be read are logged and skipped.
    static engine::Dict<int32_t, Records> LoadChapterTrophyball();
    static Records LoadCampTrophyBall();
    static engine::Dict<int32_t, std::vector<engine::Vec3>> LoadTrophyballPosition();
    static engine::Dict<int32_t, Records> LoadBatterballs();  // combo balls, by chapter

    // An object as a flat JSON object, without its contents. The database stores such objects as strings inside other
    // JSON.
    static engine::Json ToStoredObject(const MapObjectGameData& record);
    static MapObjectGameData FromStoredObject(engine::Json stored);
};
