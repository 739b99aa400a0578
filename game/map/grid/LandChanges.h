#pragma once
#include <vector>

#include "engine/core/Event.h"
#include "game/map/grid/MapGrid.h"

// A change of one cell, to be reported to the server.
struct UpdateTerrainInfo {
    Point point;
    MapGridState state = MapGridState::Locked;
    int32_t dead_level = 0;
    int32_t cure_count = 0;
    engine::Ref<MapObject> entity;  // if set, it is reported along with a cured cell
    int32_t exp = 0;                // experience that the player gets for the change
};

// Which values of UpdateTerrainInfo have changed, one bit each: state, dead_level, cure_count.
enum class UpdateTerrainEventType : uint32_t {
    None = 0,
    StatusChange = 1,
    DeadLevelChange = 2,
    StatusAndDeadLevelChange = 3,
    CureCountChange = 4,
    DeadLevelAndCureCountChange = 6,
    AllChange = 7,
};

// What happens when a cell is cured or dies: to the object on it, to the cells beside it, and for the player.
class LandChanges {
public:
    // Called by MapGrid::SetStatus for every cell, once the map is built.
    static void EventMapGridStatusChange(MapGrid& cell, MapGridState last, MapGridState next);

    // A cell of the island is cured now. Also raised for a cell that was cured already.
    static inline engine::GameEvent<Point> Event_IslandCellCured;

    static void Revive(MapObject& entity);  // restarts an object that was moved from dead onto cured land
    // Lets a cured cell die; any other cell is an error. `purificationLevel` is the id of a DeadLandData.
    static void ChangeMapGridStatusToDead(Point point, int32_t purificationLevel);
    static void EventStartPurifier(MapObject& purifier);  // cures the dead cells beside the purifier

    // Reports all changes in one message, and gives the player their experience. Does nothing off the island.
    static void SendGridStatusChange(UpdateTerrainEventType type, const std::vector<UpdateTerrainInfo>& changes);

    // Raiders leave dead land where they harvested. On the player's island this makes all those cells dead, except
    // under houses where dragons sleep.
    static void PlunderSealLand(const std::vector<Point>& darkened);
    static void SealOneLand(Point point);  // lets a single cell die, during the raid; nothing is reported
};
