#pragma once
#include <functional>

#include "game/map/entities/MapObject.h"

namespace engine {
class SpriteView;
}

// The cloud over a locked cell.
class SealLock : public MapObject {
public:
    void Bind(engine::Binder& binder) override;
    void SetTileIndex(int32_t tileIndex) override;
    void Dissolve(std::function<void()> callback);  // as its land opens

private:
    engine::SpriteView* cover = nullptr;
};
