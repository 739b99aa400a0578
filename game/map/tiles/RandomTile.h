#pragma once
#include <vector>

#include "game/map/tiles/ScriptableTile.h"

// A tile that chooses one of several templates at random, by their weights. Each update of a cell chooses again.
class RandomTile : public ScriptableTile {
public:
    struct Choice {
        std::string templateName;
        int32_t weight = 1;
    };
    explicit RandomTile(std::vector<Choice> choices) : choices(std::move(choices)) {}

    bool IsValid() const override { return !choices.empty(); }
    std::string GetTile(const TileMap& tileMap, Point position) const override;
    int32_t GetTileIndex(const TileMap& tileMap, Point position) const override;  // -1 if there are no choices
    bool FollowsNeighbour(const ScriptableTile*) const override { return false; }

private:
    std::vector<Choice> choices;
};
