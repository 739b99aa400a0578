#pragma once
#include "game/map/entities/MapObject.h"

namespace engine {
class SpriteView;
}

// The cloud over a locked cell.
class SealLock : public MapObject {
public:
    void Bind(engine::Binder& binder) override;
    void SetTileIndex(int32_t tileIndex) override;

private:
    engine::SpriteView* cover = nullptr;
};
