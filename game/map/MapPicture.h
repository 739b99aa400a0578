#pragma once
#include "game/map/MapData.h"

// Makes snapshots of whole maps. The island, chapters and festivals save their maps in this form.
class MapPicture {
public:
    // The map on the screen as it is now. `before` is the snapshot from which it was built; from it come the parts that
    // never change, such as the terrain, and all ids that this version of the game does not know.
    static MapSnapshot Now(const MapSnapshot& before);
    static MapSnapshot Packaged(std::string_view name);  // a map that comes with the game; empty if there is none
};
