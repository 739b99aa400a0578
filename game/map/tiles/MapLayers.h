#pragma once
#include "game/map/tiles/TileObjectRenderer.h"

// The layers of the map in the scene, from the land's edge up to the clouds over locked land. Each layer is a tile map.
// A renderer on the same node places a node in each cell; only purificationMap has none.
class MapLayers : public engine::Component {
public:
    void Created() override;

    // The layers of the present scene; creates them if there are none.
    static MapLayers& Get();

    TileMap* FIELD(wallMap);
    TileMap* FIELD(vegetationMap);
    TileMap* FIELD(entityMap);
    TileMap* FIELD(purificationMap);
    TileMap* FIELD(sealLockMap);

    TileObjectRenderer* wallRenderer = nullptr;
    TileObjectRenderer* vegetationRenderer = nullptr;
    TileObjectRenderer* entityRenderer = nullptr;
    TileObjectRenderer* sealLockRenderer = nullptr;

    void ResizeMap(int32_t width, int32_t height);  // drops all tiles, unless the size stays the same
    void Reset();                                   // empties all cells
};
