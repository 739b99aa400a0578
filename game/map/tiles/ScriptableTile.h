#pragma once
#include <string>

#include "game/map/grid/Point.h"

class TileMap;

// What may lie in a cell of a tile map: it says which template stands there. Cells and maps share tiles, and a tile is
// the same wherever it lies.
class ScriptableTile {
public:
    virtual ~ScriptableTile() = default;

    virtual bool IsValid() const = 0;  // whether it can bring forth anything
    // The name of the template for that cell, empty for none.
    virtual std::string GetTile(const TileMap& tileMap, Point position) const = 0;
    // Which variant of the tile lies in that cell, for what stands there.
    virtual int32_t GetTileIndex(const TileMap& tileMap, Point position) const = 0;
    // Whether it may look different once `changed`, which may be nothing, lies beside it.
    virtual bool FollowsNeighbour(const ScriptableTile* changed) const = 0;
};
