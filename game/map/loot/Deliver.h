#pragma once
#include <cstdint>
#include <optional>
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
// own kind, and what finds none waits in one loot ball, there or where the ball is wanted. With a report, that is told
// in it; without one, the caller has a message of his own.
Delivered Deliver(const std::vector<int32_t>& ids, engine::Vec3 place, ObjectReport& report,
                  MapSearch::Near near = MapSearch::Near::Point);
Delivered Deliver(const std::vector<int32_t>& ids, engine::Vec3 place, std::optional<engine::Vec3> ballPlace = {},
                  MapSearch::Near near = MapSearch::Near::Point);

// For what comes from nowhere on the map: the free cell nearest to the map's first, or that one where there is no room.
engine::Vec3 FirstFreePlace(int32_t id);
