#pragma once
#include <vector>

#include "engine/core/Math.h"
#include "game/map/grid/Point.h"

class MapGrid;
class MapObject;

// The cells of the loaded map, and where they lie in the world.
class MapCells {
public:
    static constexpr int32_t MAP_WIDTH = 35, MAP_HEIGHT = 35;              // of the island, in cells
    static constexpr float MAP_GRID_WIDTH = 3.0f, MAP_GRID_HEIGHT = 1.5f;  // of a cell, in world units

    static int32_t MapWidth();
    static int32_t MapHeight();
    // All cells, column by column; empty while no map is loaded.
    static const std::vector<MapGrid*>& MapGrids();

    // Replaces all cells. The objects on the old ones must have been removed before.
    static void CreateCells(int32_t width, int32_t height);
    static void ClearCells();  // MapWidth and MapHeight stay the same

    // ---- bounds
    static bool IsInBouds(Point point) { return IsInBouds(point, MapWidth(), MapHeight()); }
    static bool IsInBouds(Point point, int32_t mapWidth, int32_t mapHeight);
    static bool CheckAreaIntheBoundary(Point point, Point area);  // checks only the corner opposite the anchor

    // ---- cells; null for places off the map
    static MapGrid* GetMapGridData(Point point);
    static MapGrid* GetMapGridData(int32_t x, int32_t y) { return GetMapGridData(Point(x, y)); }
    static MapGrid* GetMapGridData(engine::Vec3 worldPos) { return GetMapGridData(GetPointByWorldPos(worldPos)); }
    // The cells that an area covers from its anchor on, column by column. Cells off the map are left out; the first
    // operation also logs an error for each of them.
    static std::vector<MapGrid*> GetMapGridDatas(Point point, Point area);
    static std::vector<MapGrid*> GetContainMapGridDatas(Point point, Point area);

    // ---- world positions: those of a cell's lowest corner on the screen. Cells further up have a larger z.
    static engine::Vec3 GetWorldPosByPoint(int32_t x, int32_t y);
    static engine::Vec3 GetWorldPosByPoint(Point point);  // with twice the z of the overload above
    static engine::Vec3 GetWorldPosByPointCenter(Point point);
    static Point GetPointByWorldPos(engine::Vec3 worldPos);  // may lie off the map
    static Point NearestCell(engine::Vec3 worldPos);         // the same, but on the map
    // Where tips and effects of an object appear.
    static engine::Vec3 GetSpatialPostion(const MapObject& object);
    static engine::Vec3 GetSpatialPostion(engine::Vec3 position, Point area);

    // ---- looking over the whole map
    static int32_t GetEmptyPlotCount() { return int32_t(GetEnptyPlotList().size()); }
    static std::vector<Point> GetEnptyPlotList();                // cured cells on which nothing stands
    static std::vector<MapObject*> GetCuredTerrain();            // the ground of every cured cell
    static MapObject* GetMapObjectEntityByType(int32_t typeId);  // the first on cured land, or null
};
