#pragma once
#include <string_view>

#include "game/map/tiles/ScriptableTile.h"

// Every tile by its name. "Tile20101" is the one that brings forth the map object 20101; the others are the land.
class MapTiles {
public:
    static const ScriptableTile* Find(std::string_view name);  // null when there is none
};
