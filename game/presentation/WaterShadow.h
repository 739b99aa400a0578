#pragma once
#include "engine/Names.h"

// The soft shadow of a sprite that stands in the sea. The sprite is on the parent node. Waves ripple the shadow.
class WaterShadow : public engine::Drawing {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Draw(engine::Painter& painter) override;
    Rect LocalBounds() const override;
    Rect Reach() const override { return WorldBounds(); }

private:
    SpriteView* thing = nullptr;
    std::shared_ptr<const Sprite> spot;
};
