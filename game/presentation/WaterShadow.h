#pragma once
#include "engine/Names.h"

// The shadow of a sprite that stands in the sea: its outline, laid on the water. The sprite is on the parent node.
// Waves ripple the shadow.
class WaterShadow : public engine::Drawing {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Draw(engine::Painter& painter) override;
    Rect LocalBounds() const override;
    Rect Reach() const override { return WorldBounds(); }

private:
    SpriteView* thing = nullptr;
};
