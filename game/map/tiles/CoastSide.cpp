#include "engine/Names.h"
#include "game/map/entities/MapObject.h"
#include "game/map/grid/MapCells.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/grid/Point.h"

// The picture of one side of the land's edge. Where dead coast meets living coast, the living coast's picture is
// painted over the beginning of the dead one and fades out.
class CoastSide : public SpriteView {
public:
    void Draw(engine::Painter& painter) override;

private:
    // The same side of the cell at the point; null if that cell is not cured or has no such side.
    const CoastSide* LivingAt(Point point) const;
    void FadeInto(engine::Painter& painter, const CoastSide& dead) const;
};
COMPONENT(CoastSide)

namespace {

bool IsLiving(const MapGrid* cell) { return cell && cell->Status() == MapGridState::UnlockAndCured; }

}  // namespace

void CoastSide::Draw(engine::Painter& painter)
{
    SpriteView::Draw(painter);
    auto* wall = node->GetAbove<MapObject>();
    if (!wall || IsLiving(MapCells::GetMapGridData(wall->StaticPos()))) return;
    const Point along = node->Name() == "wall_dark_left" ? Point::north : Point::east;
    for (Point way : {along, along * -1}) {
        if (const CoastSide* living = LivingAt(wall->StaticPos() + way)) living->FadeInto(painter, *this);
    }
}

const CoastSide* CoastSide::LivingAt(Point point) const
{
    const MapGrid* cell = MapCells::GetMapGridData(point);
    const Node* side = IsLiving(cell) && cell->wall ? cell->wall->node->Find(node->Name()) : nullptr;
    return side ? side->Get<CoastSide>() : nullptr;
}

void CoastSide::FadeInto(engine::Painter& painter, const CoastSide& dead) const
{
    constexpr float reach = 0.7f;  // part of the dead side's width that is painted over
    const Rect region = sprite->region;
    const Vec2 wayToDead = (dead.node->World().Point({}) - node->World().Point({})).XY();
    // The dead side's bounds, relative to the living side's node.
    Rect box = dead.LocalBounds();
    box.x += wayToDead.x;
    box.y += wayToDead.y;

    std::vector<engine::Vertex> vertices;
    for (float part : {0.f, reach}) {
        const float across = wayToDead.x > 0 ? part : 1 - part;
        Color ink = color;
        ink.a *= 1 - part / reach;
        for (float down : {0.f, 1.f}) {
            vertices.push_back({{box.x + box.width * across, box.y + box.height * (1 - down)},
                                {region.x + region.width * across, region.y + region.height * down},
                                ink});
        }
    }
    Paint(painter, sprite->texture.get(), region, std::move(vertices), std::array{0, 1, 2, 1, 2, 3});
}
