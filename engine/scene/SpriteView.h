#pragma once
#include "engine/assets/Sprite.h"
#include "engine/scene/Drawing.h"
#include "engine/scene/Fields.h"

namespace engine {

// A sprite in the scene. Its pivot lies at the node's position.
class SpriteView : public Drawing {
public:
    void Draw(Painter& painter) override;
    Rect LocalBounds() const override;
    Rect Reach() const override { return WorldBounds(); }

    const std::shared_ptr<const Sprite>& GetSprite() const { return sprite; }
    void SetSprite(std::shared_ptr<const Sprite> sprite);
    Vec2 Size() const { return size; }
    void SetSize(Vec2 size);  // in the node's own units; 0 for the sprite's own width or height
    void SetFlip(bool x, bool y);

protected:
    std::shared_ptr<const Sprite> FIELD(sprite);

private:
    Vec2 FIELD(size);
    bool FIELD(flipX) = false, FIELD(flipY) = false;
};

}  // namespace engine
