#include "game/map/tiles/TileMap.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/Fields.h"
#include "game/map/tiles/ScriptableTile.h"

using engine::Vec2;
using engine::Vec3;

COMPONENT(TileMap)

namespace {

// The axes of the freestyle layout: the x axis rises from the horizontal by one angle, and the y axis leans from the
// vertical to the left by the other.
struct Axes {
    float sinX, cosX, sinY, cosY;

    Axes(float xDegrees, float yDegrees)
    {
        constexpr float radians = 0.017453292f;
        sinX = std::sin(xDegrees * radians);
        cosX = std::cos(xDegrees * radians);
        sinY = std::sin(yDegrees * radians);
        cosY = std::cos(yDegrees * radians);
    }
};

struct Hex {
    float q, p, s;
};

// Rounds to the nearest hexagon. The three coordinates have to add up to zero, so the one that rounding changed most is
// computed from the other two. Staggered cells count as hexagons, because their rows are shifted in the same way.
Hex Round(float q, float p)
{
    float s = -q - p;
    Hex near{std::nearbyint(q), std::nearbyint(p), std::nearbyint(s)};
    float missQ = std::abs(q - near.q), missP = std::abs(p - near.p), missS = std::abs(s - near.s);
    if (missP >= missQ && missP >= missS) {
        near.p = -near.q - near.s;
    } else if (missQ > missS) {
        near.q = -near.p - near.s;
    } else {
        near.s = -near.q - near.p;
    }
    return near;
}

float TruncatedHalf(float whole) { return std::trunc(whole / 2); }

}  // namespace

TileMap::TileMap() : map(size_t(mapWidth * mapHeight)) {}

// ---- the shape of its cells

void TileMap::ResizeGrid(float size)
{
    gridSize = size;
    UpdateTileMap();
}

void TileMap::ResizeIso(float width, float height)
{
    isoWidth = width;
    isoHeight = height;
    UpdateTileMap();
}

void TileMap::ChangeFreestyleRotation(float x, float y)
{
    xRotation = x;
    yRotation = y;
    UpdateTileMap();
}

void TileMap::ResizeHexGrid(float radius)
{
    outerRadius = radius;
    UpdateTileMap();
}

void TileMap::ResizeHexOrientation(HexOrientation to)
{
    orientation = to;
    UpdateTileMap();
}

void TileMap::ChangeLayout(Layout layout)
{
    mapLayout = layout;
    UpdateTileMap();
}

TileMap::CellShape TileMap::Shape() const
{
    Axes axes(xRotation, yRotation);
    switch (mapLayout) {
        case Layout::CartesianCoordinate:
            return {{gridSize, gridSize}, {}};
        case Layout::IsometricDiamond:
        case Layout::IsometricStaggered:
            return {{isoWidth, isoHeight}, {0.5f, 0}};
        case Layout::IsometricDiamondFreestyle: {
            float width = axes.cosX * isoWidth + axes.sinY * isoHeight;
            return {{width, axes.sinX * isoWidth + axes.cosY * isoHeight}, {axes.sinY * isoHeight / width, 0}};
        }
        case Layout::Hexagonal: {
            Vec2 size{2 * InnerRadius(), 2 * outerRadius};
            if (orientation == HexOrientation::FlatSideUp) std::swap(size.x, size.y);
            return {size, {0.5f, 0.5f}};
        }
    }
    return {};
}

std::array<Vec2, 6> TileMap::HexCornersOffset() const
{
    float r = InnerRadius(), R = outerRadius;
    if (orientation == HexOrientation::PointySideUp) {
        return {{{-r, -R / 2}, {0, -R}, {r, -R / 2}, {r, R / 2}, {0, R}, {-r, R / 2}}};
    }
    return {{{-R / 2, -r}, {R / 2, -r}, {R, 0}, {R / 2, r}, {-R / 2, r}, {-R, 0}}};
}

// ---- cells

bool TileMap::IsInBounds(Point point) const
{
    return point.x >= 0 && point.x < mapWidth && point.y >= 0 && point.y < mapHeight;
}

bool TileMap::IsEdge(Point point) const
{
    return std::ranges::any_of(Point::neighbour, [&](Point way) { return !GetTileAt(point + way); });
}

const ScriptableTile* TileMap::GetTileAt(Point point) const
{
    return IsInBounds(point) ? map[IndexOf(point)] : nullptr;
}

std::vector<const ScriptableTile*> TileMap::GetAllTileTypes() const
{
    std::vector<const ScriptableTile*> types;
    for (int32_t x = 0; x < mapWidth; x++) {
        for (int32_t y = 0; y < mapHeight; y++) {
            const ScriptableTile* tile = GetTileAt({x, y});
            if (tile && std::ranges::find(types, tile) == types.end()) types.push_back(tile);
        }
    }
    return types;
}

bool TileMap::SetTileAt(Point point, const ScriptableTile* to, Neighbours neighbours)
{
    if (!IsInBounds(point)) return false;
    currentEdit->push_back({point.x, point.y, GetTileAt(point), to});
    map[IndexOf(point)] = to;
    UpdateTileAt(point);
    if (neighbours == Neighbours::Update) UpdateNeighbours(point, true);
    return true;
}

void TileMap::UpdateType(const ScriptableTile* type)
{
    for (int32_t x = 0; x < mapWidth; x++) {
        for (int32_t y = 0; y < mapHeight; y++) {
            if (GetTileAt({x, y}) == type) UpdateTileAt({x, y});
        }
    }
}

void TileMap::UpdateNeighbours(Point point, bool includeCorners)
{
    const ScriptableTile* middle = GetTileAt(point);
    for (int32_t dx = -1; dx <= 1; dx++) {
        for (int32_t dy = -1; dy <= 1; dy++) {
            if ((dx == 0 && dy == 0) || (dx != 0 && dy != 0 && !includeCorners)) continue;
            Point beside = point + Point(dx, dy);
            const ScriptableTile* tile = GetTileAt(beside);
            if (tile && tile->FollowsNeighbour(middle)) UpdateTileAt(beside);
        }
    }
}

// ---- positions

Vec3 TileMap::Coordinate2LocalPosition(Vec2 cell) const
{
    Axes axes(xRotation, yRotation);
    float x = cell.x, y = cell.y;
    switch (mapLayout) {
        case Layout::CartesianCoordinate:
            return {gridSize * x, gridSize * y};
        case Layout::IsometricDiamond:
            return {isoWidth / 2 * (x - y), isoHeight / 2 * (x + y)};
        case Layout::IsometricDiamondFreestyle:
            return {isoWidth * x * axes.cosX - isoHeight * y * axes.sinY,
                    isoWidth * x * axes.sinX + isoHeight * y * axes.cosY};
        case Layout::IsometricStaggered:
            return {isoWidth * x + std::abs(std::fmod(y, 2.0f)) * isoWidth / 2, isoHeight / 2 * y};
        case Layout::Hexagonal:
            if (orientation == HexOrientation::PointySideUp) {
                return {2 * InnerRadius() * x + InnerRadius() * std::fmod(y, 2.0f), 1.5f * outerRadius * y};
            }
            return {1.5f * outerRadius * x, 2 * InnerRadius() * y + InnerRadius() * std::fmod(x, 2.0f)};
    }
    return {};
}

Vec3 TileMap::Coordinate2WorldPosition(Vec2 cell) const
{
    return node->WorldPosition() + Coordinate2LocalPosition(cell) + Vec3(0, 0, 0.01f * (cell.x + cell.y));
}

Vec2 TileMap::World2CoordinateFloat(Vec3 worldPos) const
{
    Axes axes(xRotation, yRotation);
    Vec2 d = (worldPos - node->WorldPosition()).XY();
    switch (mapLayout) {
        case Layout::CartesianCoordinate:
            return d / gridSize;
        case Layout::IsometricDiamond:
            return {d.x / isoWidth + d.y / isoHeight, d.y / isoHeight - d.x / isoWidth};
        case Layout::IsometricDiamondFreestyle: {
            float k = axes.cosY * axes.cosX + axes.sinY * axes.sinX;
            return {(axes.cosY * d.x + axes.sinY * d.y) / k / isoWidth,
                    (axes.cosX * d.y - axes.sinX * d.x) / k / isoHeight};
        }
        case Layout::IsometricStaggered: {
            float along = d.x / isoWidth, up = (d.y - isoHeight / 2) / isoHeight;
            Hex hex = Round(along - up, -along - up);
            return {hex.q + TruncatedHalf(hex.s), hex.s};
        }
        case Layout::Hexagonal:
            if (orientation == HexOrientation::PointySideUp) {
                float along = d.x / (2 * InnerRadius()), up = d.y / (3 * outerRadius);
                Hex hex = Round(along - up, -along - up);
                return {hex.q + TruncatedHalf(hex.s), hex.s};
            }
            float along = d.y / (2 * InnerRadius()), up = d.x / (3 * outerRadius);
            Hex hex = Round(along - up, -along - up);
            return {hex.s, hex.q + TruncatedHalf(hex.s)};
    }
    return {};
}

// ---- size

void TileMap::ResizeMap(int32_t width, int32_t height, Tiles tiles)
{
    if (width < 1 || height < 1 || (width == mapWidth && height == mapHeight)) return;
    auto old = std::exchange(map, std::vector<const ScriptableTile*>(size_t(width) * size_t(height)));
    int32_t oldWidth = std::exchange(mapWidth, width), oldHeight = std::exchange(mapHeight, height);
    resize.Raise(width, height);
    if (tiles == Tiles::Drop) return;
    for (int32_t x = 0; x < oldWidth; x++) {
        for (int32_t y = 0; y < oldHeight; y++) {
            if (const ScriptableTile* tile = old[size_t(x + y * oldWidth)]) SetTileAndUpdateNeighbours({x, y}, tile);
        }
    }
}

void TileMap::Reset()
{
    map.assign(map.size(), nullptr);
    timeline = {};
    currentEdit = std::make_shared<Timeline::Step>();
    UpdateTileMap();
}

// ---- editing

void TileMap::BeginOperation()
{
    currentOperation = true;
    currentEdit = std::make_shared<Timeline::Step>();
}

void TileMap::FinishOperation()
{
    currentOperation = false;
    timeline.PushChanges(currentEdit);
}

void TileMap::Put(Point point, const ScriptableTile* tile)
{
    // The map may have become smaller since the change was recorded.
    if (!IsInBounds(point)) return;
    map[IndexOf(point)] = tile;
    UpdateTileAt(point);
    UpdateNeighbours(point, true);
}

void TileMap::Undo()
{
    Timeline::Step step = timeline.Undo();
    for (size_t i = step.size(); i-- > 0;) Put({step[i].x, step[i].y}, step[i].from);
}

void TileMap::Redo()
{
    for (const ChangeElement& change : timeline.Redo()) Put({change.x, change.y}, change.to);
}
