#pragma once
#include "engine/Names.h"
#include "engine/ui/Graphic.h"
#include "game/ui/PolygonImageEdge.h"

// A radar chart: a polygon around the middle with its first corner at the top, the others following to the left.
//     node chart 0 0 180 180 class=PolygonImage,PolygonImageEdge m_Weights=1,0.6,0.8
class PolygonImage : public engine::Graphic {
public:
    void Created() override;
    void Draw(engine::Painter& painter) override;
    bool Covers(Vec2 point) const override;

    std::shared_ptr<const Sprite> FIELD(m_Texture);  // null: the chart has a plain colour
    PolygonImageEdge* edgeWeights = nullptr;         // on the same node

private:
    std::vector<Vec2> Corners() const;
};
