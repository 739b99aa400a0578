#pragma once
#include "game/map/grid/Point.h"

class MapGrid;
class MapObject;

// Saves the timers of the island's objects in the player's database, so that they go on where they stopped. The table
// has a row for each cell, with the object whose anchor is there. Changes are noted as they happen and written together
// once a second, with the values of that moment. Off the island, and while it is built or cleared, nothing is noted.
class CellRows {
public:
    static constexpr const char* BASE_CAMP_MAP_OBJECT_LOCAL_DATA_TABLE_NAME = "map_object_local_data";

    static MapObject* StandingAt(const MapGrid& cell);  // the object whose anchor is this cell, or null; no bridges
    static void CreatMapObjectLocalDataTable();         // creates the table from the island in play, unless it exists

    // Notes that the object with this anchor has changed; null if it has left. In festivals, SaveInTime notes it.
    static void UpdateMapObjectTable(Point cell, MapObject* object);
    static void UpdateAllMapObject();
    static void Update(void (*saveWholeGame)());  // once a frame; calls the function every six minutes

    static void SQLExecuteNonQuery();  // writes the noted changes
    static void DropPending();         // forgets the noted changes, at every login
};
