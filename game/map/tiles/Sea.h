#pragma once
#include "game/core/ComponentPool.h"
#include "game/map/tiles/DecorateTerrain.h"

// The water around the land. It hangs on the camera, and fills whatever that sees; waves, boats and the like lie in the
// world, at other places for every map.
class Sea : public engine::Component {
public:
    void Bind(engine::Binder& binder) override;
    void Created() override;
    void LateUpdate() override;

private:
    void Scatter();
    void PlaceWaves();
    void PlaceDecorations();

    SceneObjectPool wavePool{"seaWave"};
    ComponentPool<DecorateTerrain> decorateTerrainPool{"wall_0"};
};
