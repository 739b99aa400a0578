#pragma once
#include "engine/assets/Sprite.h"
#include "engine/scene/Drawing.h"

namespace engine {

// A sprite in the scene, standing on its pivot.
class SpriteView : public Drawing {
public:
    void Bind(Binder& binder) override;
    void Draw(Painter& painter) override;
    Rect LocalBounds() const override;

    std::shared_ptr<const Sprite> sprite;
    Vec2 size;  // in world units; where a side is 0 the sprite has its own
    bool flipX = false, flipY = false;
};

}  // namespace engine
