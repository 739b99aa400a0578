#include "game/map/tiles/MapLayers.h"

#include "engine/core/Game.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"
#include "game/map/grid/MapPlacing.h"

COMPONENT(MapLayers)

namespace {

struct State {
    engine::Ref<MapLayers> instance;
};
engine::PerGame<State> S;

}  // namespace

MapLayers& MapLayers::Get()
{
    if (!S().instance) engine::Templates::Make("Map", engine::Scene::Root());
    return *S().instance;
}

void MapLayers::Created()
{
    S().instance = this;
    wallRenderer = wallMap->node->Get<TileObjectRenderer>();
    vegetationRenderer = vegetationMap->node->Get<TileObjectRenderer>();
    entityRenderer = entityMap->node->Get<TileObjectRenderer>();
    sealLockRenderer = sealLockMap->node->Get<TileObjectRenderer>();
    MapPlacing::AddLayerHandlers(*this);
}

void MapLayers::ResizeMap(int32_t width, int32_t height)
{
    for (TileMap* layer : {wallMap, vegetationMap, entityMap, purificationMap, sealLockMap}) {
        layer->ResizeMap(width, height, TileMap::Tiles::Drop);
    }
}

void MapLayers::Reset()
{
    for (TileMap* layer : {wallMap, vegetationMap, entityMap, purificationMap, sealLockMap}) layer->Reset();
}
