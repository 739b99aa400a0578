#include "game/devtools/editor/MapUtil.h"

#include "engine/scene/LineView.h"
#include "game/map/tiles/TileMap.h"

using engine::LineView;

COMPONENT(MapUtil)

void MapUtil::Created()
{
    for (LineView* lines : {line, newLine, listLine}) lines->pairs = true;
    DrawMapGridLine(tileMap->MapWidth(), tileMap->MapHeight());
    DrawGridHightLight(Point::one);
}

// Adds the lines of the rows first, then those of the columns.
void MapUtil::AddGrid(LineView& lines, Point from, Point to) const
{
    auto add = [&](int32_t x, int32_t y) {
        lines.points.push_back(tileMap->Coordinate2LocalPosition(Point(x, y).ToVec2()).XY());
    };
    for (int32_t y = from.y; y <= to.y; y++) {
        add(from.x, y);
        add(to.x, y);
    }
    for (int32_t x = from.x; x <= to.x; x++) {
        add(x, from.y);
        add(x, to.y);
    }
}

void MapUtil::DrawMapGridLine(int32_t width, int32_t height)
{
    line->points.clear();
    AddGrid(*line, Point::zero, {width, height});
}

void MapUtil::EnableDraw() { node->SetActive(true); }
void MapUtil::DisableDraw() { node->SetActive(false); }

void MapUtil::DrawGridHightLight(Point area)
{
    newLine->points.clear();
    AddGrid(*newLine, Point::zero, area);
}

void MapUtil::MoveHighLight(Point cell) { tran->SetWorldPosition(tileMap->Coordinate2WorldPosition(cell)); }

void MapUtil::DrawListLineGrid(const std::vector<Point>& cells)
{
    listLine->points.clear();
    for (Point cell : cells) AddGrid(*listLine, cell, cell + Point::one);
}
