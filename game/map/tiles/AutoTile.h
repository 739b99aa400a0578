#pragma once
#include <array>
#include <memory>

#include "game/map/tiles/RandomTile.h"

// A template that depends on which neighbours count: a shore has another edge than a meadow. Each neighbour has a bit,
// in the order of Point::neighbour: 1 south, 2 east, 4 north, 8 west, and from 16 on the corners.
class AutoTile : public ScriptableTile {
public:
    enum class AutoTileMode { Everything, SameTile, NotSameTile };  // which tiles beside it count
    enum class NeighbourMode { Four, Eight };

    AutoTileMode mode = AutoTileMode::Everything;
    NeighbourMode neighbourMode = NeighbourMode::Four;
    bool isEdge = false;  // also looks at its neighbours where there is a tile on every side

    // By the bits of the neighbours that count. With eight of them only those masks are needed in which a corner
    // without both sides beside it counts.
    std::array<std::string, 256> bitmaskTemplates;
    std::array<std::unique_ptr<RandomTile>, 256> bitmaskRandomTiles;  // go before the templates

    bool IsValid() const override;
    bool IsElementValid(int32_t index) const;
    std::string GetTile(const TileMap& tileMap, Point position) const override;
    int32_t GetTileIndex(const TileMap& tileMap, Point position) const override;
    bool FollowsNeighbour(const ScriptableTile* changed) const override;

    // The mask that stands for all masks that look alike: corners that make no difference count.
    static int32_t GetMapIndex(int32_t from);

private:
    bool Counts(const ScriptableTile* neighbour) const;
};
