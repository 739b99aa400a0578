#pragma once
#include <optional>
#include <string_view>

#include "engine/core/Math.h"

namespace engine {
class Driver;
}

// What scripts that play the game can say of the map besides what they say of the screen.
class MapScript {
public:
    // Cells, and things on them by their ids: cell:8,2 thing:55002 (or the second of them, thing:55002:2)
    static std::optional<engine::Vec2> Place(std::string_view name);  // in pixels

    //     enter             agrees, puts the news away and goes to the island, at the first visit as a guest
    //     merge 20102       drags things of that id together, wherever luck has put them, until some have merged
    //     show 70027        moves the view to the first of that id, wherever luck has put it
    //     remove 20102      takes away all of that id, where others need their room
    //     gather 60601 5    brings so many of them together that all merge at the next "release"
    //     awaken 80401      merges whatever can be seen until there is one of that id on living land
    //     cure 80401        brings the land below those of that id to life, which may take a player days
    // Those that sleep count too, but stay where they are. False for other lines. Where a tour plays (island, day) is
    // settled before it begins.
    static bool Play(engine::Driver& driver, std::string_view what, std::string_view rest);
};
