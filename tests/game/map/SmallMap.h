#pragma once
#include <string>
#include <vector>

#include "game/map/MapMgr.h"
#include "tests/TestGame.h"

// A game with a small map, drawn in the test as the player sees it from the side: the first line is the row with the
// highest y.
//     ~ water    . cured land    d dead land    # locked land    a to z: an object on cured land
class SmallMap : public TestGame {
public:
    struct Kind {
        char letter;
        int32_t id;
        int32_t side = 1;  // in cells
    };
    explicit SmallMap(std::vector<std::string> rows, std::vector<Kind> kinds = {});

    void Build();  // the map of the snapshot, anew

    MapGrid& Cell(int32_t x, int32_t y) { return *MapMgr::GetMapGridData(x, y); }
    MapObject* At(int32_t x, int32_t y);

    // The map as it is now, in the same form; other objects show as '?', their further cells too.
    std::vector<std::string> Land();

    MapSnapshot snapshot;

private:
    std::vector<Kind> kinds;
};

engine::Vec2 OnScreen(Point cell);  // its middle
