#pragma once
#include <array>
#include <memory>

#include "game/map/tiles/RandomTile.h"

// A tile whose template depends on the cells around it, so that a shore gets another edge than a meadow. The neighbours
// that count form a bit mask, in the order of Point::neighbour: 1 south, 2 east, 4 north, 8 west, from 16 on the
// corners.
class AutoTile : public ScriptableTile {
public:
    enum class AutoTileMode { Everything, SameTile, NotSameTile };  // which neighbouring tiles count
    enum class NeighbourMode { Four, Eight };

    AutoTileMode mode = AutoTileMode::Everything;
    NeighbourMode neighbourMode = NeighbourMode::Four;
    bool isEdge = false;  // if false, cells with tiles all around them get the full mask, whatever `mode` says

    // The templates by mask. With NeighbourMode::Eight, only masks that GetMapIndex returns need one.
    std::array<std::string, 256> bitmaskTemplates;
    std::array<std::unique_ptr<RandomTile>, 256> bitmaskRandomTiles;  // used instead of a template where set

    bool IsValid() const override;
    bool IsElementValid(int32_t index) const;
    std::string GetTile(const TileMap& tileMap, Point position) const override;
    std::string GetTile() const { return bitmaskTemplates[15]; }  // with tiles on all four sides, for a preview
    int32_t GetTileIndex(const TileMap& tileMap, Point position) const override;
    bool FollowsNeighbour(const ScriptableTile* changed) const override;

    // Maps masks that look alike to a single one. A corner makes a difference only if both sides beside it count;
    // otherwise its bit is set.
    static int32_t GetMapIndex(int32_t from);

private:
    bool Counts(const ScriptableTile* neighbour) const;
};
