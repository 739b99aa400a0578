#pragma once
#include <cstdint>
#include <vector>

#include "engine/core/Math.h"
#include "game/map/grid/MapSearch.h"

class MapObject;
class ObjectReport;

// Where map objects went that the player was given. Dragons and orbs of life power need no cell and are told to the
// server by themselves.
struct Delivered {
    std::vector<MapObject*> onCells;
    MapObject* ball = nullptr;  // a loot ball with all that found no room
};

// Every feature that gives things on the map hands them over here: each jumps to a free cell near the place or near its
// own kind, and what finds none waits there in one loot ball. With a report, that is told in it; without one, the
// caller has a message of his own.
Delivered Deliver(const std::vector<int32_t>& ids, engine::Vec3 place, ObjectReport& report,
                  MapSearch::Near near = MapSearch::Near::Point);
Delivered Deliver(const std::vector<int32_t>& ids, engine::Vec3 place, MapSearch::Near near = MapSearch::Near::Point);
