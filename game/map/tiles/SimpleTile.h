#pragma once
#include "game/map/tiles/ScriptableTile.h"

// A tile with the same template in every cell.
class SimpleTile : public ScriptableTile {
public:
    explicit SimpleTile(std::string templateName) : templateName(std::move(templateName)) {}

    bool IsValid() const override { return !templateName.empty(); }
    std::string GetTile(const TileMap&, Point) const override { return templateName; }
    int32_t GetTileIndex(const TileMap&, Point) const override { return 0; }
    bool FollowsNeighbour(const ScriptableTile*) const override { return false; }

private:
    std::string templateName;
};
