#pragma once
#include "game/core/ComponentPool.h"
#include "game/map/tiles/DecorateTerrain.h"

// The water around the land. Its node is a child of the camera and fills the whole view. Waves and decorations lie at
// fixed places in the world, which are chosen at random for each map.
class Sea : public engine::Component {
public:
    void Created() override;
    void LateUpdate() override;

private:
    void Scatter();
    void PlaceWaves();
    void PlaceDecorations();

    SceneObjectPool wavePool{"seaWave"};
    ComponentPool<DecorateTerrain> decorateTerrainPool{"wall_0"};
};
