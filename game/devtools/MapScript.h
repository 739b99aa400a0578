#pragma once
#include <optional>
#include <string_view>

#include "engine/core/Math.h"

namespace engine {
class Driver;
}

// The lines and places on the map that a tour's script can use, in addition to those of engine/desktop/Script.h.
class MapScript {
public:
    // Where a cell or an object is on the screen, in pixels: cell:8,2 or thing:55002, the first object with that id, or
    // thing:55002:2, the second one. Null when there is none. Objects on dead land do not count.
    static std::optional<engine::Vec2> Place(std::string_view name);

    // Plays one line of a script. Returns false for a line that it does not know.
    //     enter             accepts the agreement, closes the news and goes to the island, at first as a guest
    //     merge 20102       drags objects with that id together, wherever they stand, until some have merged
    //     show 70027        moves the view to the first object with that id
    //     remove 20102      removes the objects with that id from living land, to make room for others
    //     gather 60601 5    drags five of them together, and holds the last one so that the next "release" merges all
    //     awaken 80401      merges whatever can be seen until an object with that id stands on living land
    //     cure 80401        brings the land below objects with that id to life, which may take a player days
    // Objects on dead land take part in merges, but cannot be dragged. The lines "island" and "day" are accepted and do
    // nothing here: the tour reads them itself.
    static bool Play(engine::Driver& driver, std::string_view what, std::string_view rest);
};
