#pragma once
#include <string_view>

#include "game/map/tiles/ScriptableTile.h"

// Finds tiles by name. "Tile20101" places the map object 20101; the others place land, bridges and clouds.
class MapTiles {
public:
    static const ScriptableTile* Find(std::string_view name);  // null when there is none
};
