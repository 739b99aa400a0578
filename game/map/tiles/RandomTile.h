#pragma once
#include <vector>

#include "game/map/tiles/ScriptableTile.h"

// One of several templates, by their weights. It is drawn anew whenever the cell is drawn.
class RandomTile : public ScriptableTile {
public:
    struct Choice {
        std::string templateName;
        int32_t weight = 1;
    };
    explicit RandomTile(std::vector<Choice> choices) : choices(std::move(choices)) {}

    bool IsValid() const override { return !choices.empty(); }
    std::string GetTile(const TileMap& tileMap, Point position) const override;
    int32_t GetTileIndex(const TileMap& tileMap, Point position) const override;  // -1 without any choice
    bool FollowsNeighbour(const ScriptableTile*) const override { return false; }

private:
    std::vector<Choice> choices;
};
