#pragma once
#include "engine/scene/SpriteView.h"
#include "game/map/grid/Point.h"

// The picture of one side of the land's edge. Where dead coast meets living coast, the living coast's picture is
// painted over the beginning of the dead one and fades out.
class CoastSide : public engine::SpriteView {
public:
    void Bind(engine::Binder& binder) override;
    void Draw(engine::Painter& painter) override;

private:
    // The same side of the cell at the point; null if that cell is not cured or has no such side.
    const CoastSide* LivingAt(Point point) const;
    void FadeInto(engine::Painter& painter, const CoastSide& dead) const;
};
