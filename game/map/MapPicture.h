#pragma once
#include "game/map/MapData.h"

// Pictures of whole maps for those who keep them: the island, and whoever else plays on land of its own.
class MapPicture {
public:
    // The map on the screen as it stands now, on the land of what it was built from.
    static MapSnapshot Now(const MapSnapshot& before);
    static MapSnapshot Packaged(std::string_view name);  // a map as it came with the game
};
