#pragma once
#include "game/map/grid/Point.h"

class MapGrid;
class MapObject;

// One row for every cell of the island: which object stands there, and how long its work still takes, so that all of it
// goes on where it stopped. Changes are noted as they happen and written together once a second, with the values that
// they have by then. Away from the island, and while it is built or cleared, nothing is noted.
class CellRows {
public:
    static constexpr const char* MapObjectTableName = "map_object_local_data";

    static MapObject* StandingAt(const MapGrid& cell);  // null where a larger one only reaches over
    static void CreatMapObjectLocalDataTable();         // from the island that stands, unless there is one

    // What stands on a cell has changed; null: nothing stands there any more. On a festival's map SaveInTime notes it.
    static void UpdateMapObjectTable(Point cell, MapObject* object);
    static void UpdateAllMapObject();
    static void Update();  // once a frame

    static void SQLExecuteNonQuery();  // writes what is noted
    static void DropPending();         // forgets it, at every login
};
