#pragma once
#include <string>

#include "game/map/grid/Point.h"

class TileMap;

// A kind of tile. It chooses the template that stands in a cell of a tile map. All cells and maps share one instance,
// so a tile knows nothing of a single cell.
class ScriptableTile {
public:
    virtual ~ScriptableTile() = default;

    virtual bool IsValid() const = 0;  // whether it has any template
    // The name of the template for that cell, empty for none.
    virtual std::string GetTile(const TileMap& tileMap, Point position) const = 0;
    // The variant of the tile in that cell. The node that is placed there learns it through ITileIndexSetter.
    virtual int32_t GetTileIndex(const TileMap& tileMap, Point position) const = 0;
    // Whether the tile may look different after a neighbouring cell got the tile `changed`, or null for none.
    virtual bool FollowsNeighbour(const ScriptableTile* changed) const = 0;

    // ---- for tiles that change with time
    virtual float TickRate() const { return 0; }  // seconds from one tick to the next; 0: the tile never ticks
    virtual bool Tick() const { return false; }   // returns whether the tile looks different now
    bool CheckIfCanTick() const;                  // ticks if it is time, and returns what Tick said

private:
    mutable double nextTick = 0;
};
