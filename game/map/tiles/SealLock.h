#pragma once
#include "game/map/entities/MapObject.h"

namespace engine {
class Drawing;
}

// The cloud over a locked cell.
class SealLock : public MapObject {
public:
    void Bind(engine::Binder& binder) override;
    void SetTileIndex(int32_t tileIndex) override;

private:
    engine::Drawing* cover = nullptr;
};
