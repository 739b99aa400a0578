#pragma once
#include <cstdint>
#include <vector>

#include "engine/core/Math.h"
#include "game/map/grid/MapSearch.h"

class MapObject;
class ObjectReport;

// Where the delivered objects are now. Dragons and orbs of life power need no cell: they are not listed here, and the
// server is told of them separately.
struct Delivered {
    std::vector<MapObject*> onCells;
    MapObject* ball = nullptr;  // the loot ball with all objects that found no free cell, or null
};

// Gives the player objects that come out of another one on the map. Each jumps to a free cell near `place` or near
// others of its kind. Those that find no free cell go into one loot ball at `place`. The first form adds all that to
// `report`; callers of the second one tell the server in a message of their own.
Delivered Deliver(const std::vector<int32_t>& ids, engine::Vec3 place, ObjectReport& report,
                  MapSearch::Near near = MapSearch::Near::Point);
Delivered Deliver(const std::vector<int32_t>& ids, engine::Vec3 place, MapSearch::Near near = MapSearch::Near::Point);
