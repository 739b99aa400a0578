#include "game/map/tiles/MapTiles.h"

#include "engine/core/Dict.h"
#include "engine/core/Game.h"
#include "engine/scene/Template.h"
#include "game/map/entities/MapTemplates.h"
#include "game/map/tiles/AutoTile.h"
#include "game/map/tiles/SimpleTile.h"

namespace {

struct State {
    engine::Dict<std::string, std::unique_ptr<ScriptableTile>> tiles;
};
engine::PerGame<State> S;

// The land's edge. A wall hangs down into the sea where there is no land to the south or to the west. Cells with land
// on all four sides have no edge.
std::unique_ptr<ScriptableTile> WallTile()
{
    auto tile = std::make_unique<AutoTile>();
    tile->isEdge = true;
    constexpr int32_t south = 1, west = 8, all = 15;
    for (int32_t mask = 0; mask < all; mask++) {
        tile->bitmaskTemplates[size_t(mask)] = !(mask & (south | west)) ? "wall_both"
                                               : !(mask & south)        ? "wall_right"
                                               : !(mask & west)         ? "wall_left"
                                                                        : "wall_none";
    }
    return tile;
}

std::unique_ptr<ScriptableTile> VegetationTile()
{
    auto tile = std::make_unique<AutoTile>();
    tile->isEdge = true;
    for (auto& looks : tile->bitmaskRandomTiles) {
        looks =
            std::make_unique<RandomTile>(std::vector<RandomTile::Choice>{{"ground_plain", 3}, {"ground_flowers", 1}});
    }
    return tile;
}

std::unique_ptr<ScriptableTile> Make(std::string_view name)
{
    if (name == "wallTile") return WallTile();
    if (name == "vegetationTile") return VegetationTile();
    if (name == "bridgeTile") return std::make_unique<SimpleTile>("bridge");
    if (name == "sealLockTile") return std::make_unique<SimpleTile>("sealLock");
    if (name == "sealLockTileForPurchase") return std::make_unique<SimpleTile>("sealLockForPurchase");
    // Labels of the map editor, such as purificationTile3 and editingSealLockTile.
    if (name.ends_with("SealLockTile") || name.starts_with("purificationTile")) {
        return engine::Templates::Exists(name) ? std::make_unique<SimpleTile>(std::string(name)) : nullptr;
    }
    if (!name.starts_with("Tile")) return nullptr;
    std::string id(name.substr(4));
    return MapTemplates::Exists(id) ? std::make_unique<SimpleTile>(id) : nullptr;
}

}  // namespace

const ScriptableTile* MapTiles::Find(std::string_view name)
{
    if (const auto* known = S().tiles.Find(std::string(name))) return known->get();
    auto made = Make(name);
    return made ? (S().tiles[std::string(name)] = std::move(made)).get() : nullptr;
}
