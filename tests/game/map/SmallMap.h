#pragma once
#include <string>
#include <vector>

#include "game/map/MapMgr.h"
#include "tests/TestGame.h"

// A game on a small map that the test draws with letters. The first line is the row with the highest y.
//     ~ water    . cured land    d dead land    # locked land    a to z: an object on cured land
class SmallMap : public TestGame {
public:
    struct Kind {
        char letter;
        int32_t id;
        int32_t side = 1;  // in cells
    };
    explicit SmallMap(std::vector<std::string> rows, std::vector<Kind> kinds = {});

    void Build();  // builds the map anew from `snapshot`

    MapGrid& Cell(int32_t x, int32_t y) { return *MapMgr::GetMapGridData(x, y); }
    MapObject* At(int32_t x, int32_t y);

    // The present map in the same form. Objects without a letter show as '?', and so do all cells but the first of a
    // large object.
    std::vector<std::string> Land();

    MapSnapshot snapshot;

private:
    std::vector<Kind> kinds;
};

engine::Vec2 OnScreen(Point cell);  // the middle of the cell, in pixels
