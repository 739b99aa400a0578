#include "game/devtools/editor/PaintTools.h"

#include <algorithm>
#include <cmath>
#include <deque>

#include "game/map/tiles/TileMap.h"

namespace {

void EnsureOperation(TileMap& map)
{
    if (!map.OperationInProgress()) map.BeginOperation();
}

int32_t Sign(int32_t value) { return (value > 0) - (value < 0); }

}  // namespace

void ScriptableTool::OnClickDown(Point, const ScriptableTile*, TileMap* map) { map->BeginOperation(); }

void ScriptableTool::OnClickUp(Point, const ScriptableTile*, TileMap* map) { map->FinishOperation(); }

const std::vector<Point>& ScriptableTool::GetRegion(Point point, const ScriptableTile*, TileMap*)
{
    return region = {point};
}

void ScriptableTool::Paint(const ScriptableTile* tile, TileMap& map) const
{
    for (Point cell : region) map.SetTileAndUpdateNeighbours(cell, tile);
}

void Pencil::OnClick(Point point, const ScriptableTile* tile, TileMap* map)
{
    if (!map) return;
    EnsureOperation(*map);
    map->SetTileAndUpdateNeighbours(point, tile);
}

void Brush::OnClick(Point, const ScriptableTile* tile, TileMap* map)
{
    if (!map) return;
    EnsureOperation(*map);
    Paint(tile, *map);
}

const std::vector<Point>& Brush::GetRegion(Point point, const ScriptableTile*, TileMap*)
{
    region.clear();
    radius = std::clamp(radius, 1, 64);
    const int32_t reach = radius - 1;
    for (int32_t x = -reach; x <= reach; x++) {
        for (int32_t y = -reach; y <= reach; y++) {
            bool isInside = shape == BrushShape::Square || x * x + y * y <= reach * reach;
            if (isInside) region.push_back(point + Point(x, y));
        }
    }
    return region;
}

// ---- filling

void Fill::OnClickDown(Point, const ScriptableTile* tile, TileMap* map)
{
    if (!map) return;
    map->BeginOperation();
    Paint(tile, *map);
    region.clear();
}

// Clears the cached region, because the map may change before the next press.
void Fill::OnClickUp(Point point, const ScriptableTile* tile, TileMap* map)
{
    ScriptableTool::OnClickUp(point, tile, map);
    region.clear();
}

const std::vector<Point>& Fill::GetRegion(Point point, const ScriptableTile* tile, TileMap* map)
{
    if (std::find(region.begin(), region.end(), point) != region.end()) return region;
    region.clear();
    if (!tile || !map) return region;
    const ScriptableTile* target = map->GetTileAt(point);
    std::vector<bool> visited(size_t(map->MapWidth()) * size_t(map->MapHeight()));
    std::deque<Point> next{point};
    while (!next.empty()) {
        Point cell = next.front();
        next.pop_front();
        if (!map->IsInBounds(cell)) continue;
        size_t index = size_t(cell.x + cell.y * map->MapWidth());
        if (visited[index] || map->GetTileAt(cell) != target) continue;
        visited[index] = true;
        next.insert(next.end(), {cell.Up(), cell.Right(), cell.Down(), cell.Left()});
        region.push_back(cell);
    }
    return region;
}

// ---- shapes

void CustomShape::OnClickDown(Point point, const ScriptableTile*, TileMap* map)
{
    map->BeginOperation();
    start = end = point;
}

void CustomShape::OnClick(Point point, const ScriptableTile*, TileMap* map)
{
    if (!map) return;
    EnsureOperation(*map);
    end = point;
}

void CustomShape::OnClickUp(Point point, const ScriptableTile* tile, TileMap* map)
{
    Paint(tile, *map);
    map->FinishOperation();
    start = end = point;
    region.clear();
}

const std::vector<Point>& CustomShape::GetRegion(Point point, const ScriptableTile*, TileMap*)
{
    region.clear();
    if (start == end) {
        region = {point};
    } else {
        Draw();
    }
    return region;
}

// Bresenham's algorithm.
std::vector<Point> Line::Between(Point start, Point end)
{
    const Point way = end - start, diagonal(Sign(way.x), Sign(way.y));
    int32_t longest = std::abs(way.x), shortest = std::abs(way.y);
    Point straight(diagonal.x, 0);
    if (longest <= shortest) {
        std::swap(longest, shortest);
        straight = {0, diagonal.y};
    }
    std::vector<Point> cells;
    int32_t aside = longest / 2;
    for (int32_t step = 0; step <= longest; step++) {
        cells.push_back(start);
        aside += shortest;
        bool turns = aside >= longest;
        if (turns) aside -= longest;
        start = start + (turns ? diagonal : straight);
    }
    return cells;
}

void Rectangle::Draw()
{
    const Point min(std::min(start.x, end.x), std::min(start.y, end.y));
    const Point max(std::max(start.x, end.x), std::max(start.y, end.y));
    for (int32_t x = min.x; x <= max.x; x++) {
        for (int32_t y = min.y; y <= max.y; y++) {
            if (filled || x == min.x || x == max.x || y == min.y || y == max.y) region.push_back({x, y});
        }
    }
}

// The midpoint algorithm: from the top down to where the curve falls as steeply as a diagonal, then on to the side.
void Ellipse::Draw()
{
    const auto [left, right] = std::minmax(start.x, end.x);
    const auto [bottom, top] = std::minmax(start.y, end.y);
    const Point middle(left + (right - left) / 2, bottom + (top - bottom) / 2);
    const int32_t rx = right - middle.x, ry = top - middle.y;
    if (ry == 0) {  // too flat for a curve
        region = Line::Between(start, end);
        return;
    }
    const int32_t a = rx * rx, b = ry * ry;
    int32_t x = 0, y = ry, px = 0, py = 2 * a * ry;
    DrawQuadrants(middle, {x, y});

    auto p = int32_t(0.25f * float(a) + float(b - ry * a));
    while (px < py) {
        x++;
        px += 2 * b;
        if (p < 0) {
            p += b + px;
        } else {
            y--;
            py -= 2 * a;
            p += b - py + px;
        }
        DrawQuadrants(middle, {x, y});
    }

    const float half = float(x) + 0.5f;
    p = int32_t(half * (half * float(b)) + float(a * (y - 1) * (y - 1)) - float(a * b));
    while (y > 0) {
        y--;
        py -= 2 * a;
        if (p > 0) {
            p += a - py;
        } else {
            x++;
            px += 2 * b;
            p += a - py + px;
        }
        DrawQuadrants(middle, {x, y});
    }
}

void Ellipse::DrawQuadrants(Point middle, Point reach)
{
    if (!filled) {
        for (Point way : {Point(1, 1), Point(-1, 1), Point(1, -1), Point(-1, -1)}) {
            region.push_back(middle + Point(way.x * reach.x, way.y * reach.y));
        }
        return;
    }
    for (int32_t x = -reach.x; x <= reach.x; x++) {
        for (int32_t y = -reach.y; y <= reach.y; y++) {
            Point cell = middle + Point(x, y);
            if (std::find(region.begin(), region.end(), cell) == region.end()) region.push_back(cell);
        }
    }
}
