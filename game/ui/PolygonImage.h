#pragma once
#include "engine/Names.h"
#include "engine/ui/Graphic.h"
#include "game/ui/PolygonImageEdge.h"

// A radar chart: a polygon around the middle with its first corner at the top, the others following to the left.
class PolygonImage : public engine::Graphic {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Draw(engine::Painter& painter) override;
    bool Covers(Vec2 point) const override;

    std::shared_ptr<const Sprite> m_Texture;  // without one it is plain colour
    PolygonImageEdge* edgeWeights = nullptr;  // that of its own node when it has no other

private:
    std::vector<Vec2> Corners() const;
};
