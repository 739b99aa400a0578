#pragma once
#include "game/map/tiles/TileObjectRenderer.h"

// The map in the scene: its layers, from the land's edge up to the covers of locked land. Each is a tile map and, on
// the same node, the renderer that places its things.
class MapLayers : public engine::Component {
public:
    void Bind(engine::Binder& binder) override;
    void Created() override;

    // Those of the scene; where it has none they are made.
    static MapLayers& Get();

    TileMap* wallMap = nullptr;
    TileMap* vegetationMap = nullptr;
    TileMap* entityMap = nullptr;
    TileMap* purificationMap = nullptr;
    TileMap* sealLockMap = nullptr;

    TileObjectRenderer* wallRenderer = nullptr;
    TileObjectRenderer* vegetationRenderer = nullptr;
    TileObjectRenderer* entityRenderer = nullptr;
    TileObjectRenderer* sealLockRenderer = nullptr;

    void ResizeMap(int32_t width, int32_t height);  // all layers, without their tiles
    void Reset();                                   // all layers to empty cells
};
