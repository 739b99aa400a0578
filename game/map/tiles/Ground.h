#pragma once
#include "game/map/entities/MapObject.h"

namespace engine {
class SpriteView;
}

// A piece of ground. Where it has no ground beside it, it shows a border.
class Ground : public MapObject {
public:
    void Bind(engine::Binder& binder) override;
    void SetTileIndex(int32_t tileIndex) override;

private:
    std::vector<engine::SpriteView*> borders;  // to the south, east, north and west
};
