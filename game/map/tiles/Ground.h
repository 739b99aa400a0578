#pragma once
#include "game/map/entities/MapObject.h"

namespace engine {
class SpriteView;
}

// The ground of one cell. Shows a border on each side where the next cell has no ground.
class Ground : public MapObject {
public:
    void Bind(engine::Binder& binder) override;
    void SetTileIndex(int32_t tileIndex) override;

private:
    std::vector<engine::SpriteView*> borders;  // to the south, east, north and west
};
