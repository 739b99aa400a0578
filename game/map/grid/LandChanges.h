#pragma once
#include <vector>

#include "engine/core/Owner.h"
#include "game/map/grid/MapGrid.h"

// What became of a cell, as the server has to hear it.
struct UpdateTerrainInfo {
    Point point;
    MapGridState state = MapGridState::Locked;
    int32_t dead_level = 0;
    int32_t cure_count = 0;
    engine::Ref<MapObject> entity;  // that is freed with a cured cell
    int32_t exp = 0;                // the player's for it
};

// Which of the values are news.
enum class UpdateTerrainEventType : uint32_t {
    None = 0,
    StatusChange = 1,
    DeadLevelChange = 2,
    StatusAndDeadLevelChange = 3,
    CureCountChange = 4,
    DeadLevelAndCureCountChange = 6,
    AllChange = 7,
};

// What follows when land is cured or dies: for what stands there, for the cells beside it, and for the player.
class LandChanges {
public:
    // Every cell of a map that is being played calls this.
    static void EventMapGridStatusChange(MapGrid& cell, MapGridState last, MapGridState next);

    static void Revive(MapObject& entity);  // whose land had died, and which stands on living land now
    static void ChangeMapGridStatusToDead(Point point, int32_t purificationLevel);  // only cured land can die
    static void EventStartPurifier(MapObject& purifier);                            // cures the dead cells beside it

    // One message for all; only the island's server counts land.
    static void SendGridStatusChange(UpdateTerrainEventType type, const std::vector<UpdateTerrainInfo>& changes);

    // Raids leave darkness behind: on the cells that they harvested, but never under a house where monsters sleep.
    static void PlunderSealLand(const std::vector<Point>& darkened);
    static void SealOneLand(Point point);
};
