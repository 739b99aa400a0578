#pragma once
#include "engine/Names.h"

// Below a sprite in the sea: its soft shadow on the water, which the waves ripple.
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
