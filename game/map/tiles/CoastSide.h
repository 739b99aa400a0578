#pragma once
#include "engine/scene/SpriteView.h"
#include "game/map/grid/Point.h"

// One side of the land's edge. Living coast grows into the dead one beside it, which fades into its colours.
class CoastSide : public engine::SpriteView {
public:
    void Bind(engine::Binder& binder) override;
    void Draw(engine::Painter& painter) override;

private:
    // The same side of the next cell along the coast, where that one lives.
    const CoastSide* LivingAt(Point point) const;
    void FadeInto(engine::Painter& painter, const CoastSide& dead) const;
};
