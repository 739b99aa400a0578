#pragma once
#include <array>
#include <concepts>

#include "engine/core/Event.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"
#include "game/map/grid/Point.h"
#include "game/map/tiles/Timeline.h"

class ScriptableTile;

// One layer of a map: which tile lies in each cell, and where in the world the cells are. It draws nothing itself, but
// raises events for its renderers, which update the cells at once. Its node lies at the map's origin.
class TileMap : public engine::Component {
public:
    enum class Layout {
        CartesianCoordinate,
        IsometricDiamond,
        IsometricDiamondFreestyle,
        IsometricStaggered,
        Hexagonal,
    };
    enum class HexOrientation { PointySideUp, FlatSideUp };

    TileMap();

    // ---- the shape of its cells. Each change updates the whole map.
    void ResizeGrid(float gridSize);
    void ResizeIso(float isoWidth, float isoHeight);
    void ChangeFreestyleRotation(float xRotation, float yRotation);  // of the two axes, in degrees
    void ResizeHexGrid(float outerRadius);
    void ResizeHexOrientation(HexOrientation orientation);
    void ChangeLayout(Layout layout);

    int32_t MapWidth() const { return mapWidth; }
    int32_t MapHeight() const { return mapHeight; }
    Layout MapLayout() const { return mapLayout; }
    float GridSize() const { return gridSize; }
    float IsoWidth() const { return isoWidth; }
    float IsoHeight() const { return isoHeight; }
    float XRotation() const { return xRotation; }
    float YRotation() const { return yRotation; }
    // From the middle of a hexagon to its corners, and to its sides.
    float OuterRadius() const { return outerRadius; }
    float InnerRadius() const { return outerRadius * 0.8660254f; }
    HexOrientation Orientation() const { return orientation; }

    // The size of a cell's picture, and the point in the picture (0 to 1) that lies at the cell's position.
    struct CellShape {
        engine::Vec2 size, pivot;
    };
    CellShape Shape() const;
    // The corners of a hexagon, relative to its middle.
    std::array<engine::Vec2, 6> HexCornersOffset() const;

    // ---- cells. Those off the map count as empty.
    bool IsInBounds(Point point) const;
    bool IsInBounds(int32_t x, int32_t y) const { return IsInBounds({x, y}); }
    bool IsEdge(Point point) const;  // whether one of the eight cells around it is empty
    const ScriptableTile* GetTileAt(Point point) const;
    std::vector<const ScriptableTile*> GetAllTileTypes() const;  // each once, in the order of their first cells

    // Returns false off the map. Updates the cell even if it keeps its tile.
    enum class Neighbours { Stay, Update };
    bool SetTileAt(Point point, const ScriptableTile* to, Neighbours neighbours);
    bool SetTileAndUpdateNeighbours(Point point, const ScriptableTile* to)
    {
        return SetTileAt(point, to, Neighbours::Update);
    }

    // The tile at a place in the world. As templates, these leave {1, 2} to the functions above, which take a cell.
    const ScriptableTile* GetTileAt(std::same_as<engine::Vec2> auto worldPosition) const
    {
        return GetTileAt(WorldPosition2Coordinate(worldPosition));
    }
    bool SetTileAt(std::same_as<engine::Vec2> auto worldPosition, const ScriptableTile* to)
    {
        return SetTileAndUpdateNeighbours(WorldPosition2Coordinate(worldPosition), to);
    }

    void UpdateTileAt(Point point) { updateTileAt.Raise(point); }
    void UpdateTilesAt(const std::vector<Point>& points)
    {
        for (Point point : points) UpdateTileAt(point);
    }
    void UpdateTileMap() { updateTileMap.Raise(); }
    void UpdateType(const ScriptableTile* type);  // nullptr: the empty cells
    // Updates the neighbours whose looks depend on the tile at the point.
    void UpdateNeighbours(Point point, bool includeCorners);

    // ---- positions. A cell's position is its lowest corner, or the middle of a hexagon.
    engine::Vec3 Coordinate2LocalPosition(engine::Vec2 cell) const;
    engine::Vec3 Coordinate2WorldPosition(engine::Vec2 cell) const;  // cells further up have a larger z
    engine::Vec3 Coordinate2WorldPosition(Point cell) const { return Coordinate2WorldPosition(cell.ToVec2()); }
    engine::Vec2 World2CoordinateFloat(engine::Vec3 worldPos) const;
    Point WorldPosition2Coordinate(engine::Vec3 worldPos) const
    {
        return Point::Floor(World2CoordinateFloat(worldPos));
    }

    // ---- size
    enum class Tiles { Drop, Keep };
    void ResizeMap(int32_t mapWidth, int32_t mapHeight, Tiles tiles);
    void Reset();  // empties all cells and the undo history

    // ---- editing. All changes from BeginOperation to the next one are undone as one step, once FinishOperation has
    // been called.
    void BeginOperation();
    void FinishOperation();
    bool OperationInProgress() const { return currentOperation; }
    const Timeline::Step& CurrentEdit() const { return *currentEdit; }  // all changes since BeginOperation or Reset
    bool CanUndo() const { return timeline.CanUndo(); }
    bool CanRedo() const { return timeline.CanRedo(); }
    void Undo();
    void Redo();

    engine::Event<Point>& OnUpdateTileAt() { return updateTileAt; }
    engine::Event<>& OnUpdateTileMap() { return updateTileMap; }
    engine::Event<int32_t, int32_t>& OnResize() { return resize; }

private:
    size_t IndexOf(Point point) const { return size_t(point.x + point.y * mapWidth); }
    void Put(Point point, const ScriptableTile* tile);  // without recording the change for undo

    int32_t mapWidth = 25, mapHeight = 25;
    std::vector<const ScriptableTile*> map;

    Layout mapLayout = Layout::IsometricDiamond;
    float gridSize = 1;
    float isoWidth = 3, isoHeight = 1.5f;
    float xRotation = 30, yRotation = 60;
    float outerRadius = 0.5f;
    HexOrientation orientation = HexOrientation::PointySideUp;

    bool currentOperation = false;
    std::shared_ptr<Timeline::Step> currentEdit = std::make_shared<Timeline::Step>();
    Timeline timeline;

    engine::Event<Point> updateTileAt;
    engine::Event<> updateTileMap;
    engine::Event<int32_t, int32_t> resize;
};
