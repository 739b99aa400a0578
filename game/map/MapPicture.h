#pragma once
#include "game/map/MapData.h"

// Makes snapshots of whole maps. The island, chapters and festivals save their maps in this form.
class MapPicture {
public:
    // The map on the screen as it is now. `before` is the snapshot from which it was built; from it come the parts that
    // never change, such as the terrain, and all ids that only newer tables know.
    static MapSnapshot Now(const MapSnapshot& before);
    // Whether no table here has the object because a damaged archive left only the program's older ones. Such an object
    // is not shown, but the server keeps it, so its cell stays occupied.
    static bool IsFromNewerTables(int32_t entityId);
    static MapSnapshot Packaged(std::string_view name);  // a map that comes with the game; empty if there is none
};
