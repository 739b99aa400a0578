#include "game/map/grid/MapCells.h"

#include <memory>

#include "engine/core/Game.h"
#include "engine/scene/Node.h"
#include "game/core/Debug.h"
#include "game/map/entities/MapObject.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/tiles/MapLayers.h"

using engine::Vec3;

namespace {

struct State {
    int32_t width = MapCells::MAP_WIDTH, height = MapCells::MAP_HEIGHT;
    std::vector<std::unique_ptr<MapGrid>> cells;
    std::vector<MapGrid*> mapGrids;  // pointers to the same cells, for MapGrids
};
engine::PerGame<State> S;

TileMap& Layer() { return *MapLayers::Get().entityMap; }

}  // namespace

int32_t MapCells::MapWidth() { return S().width; }
int32_t MapCells::MapHeight() { return S().height; }
const std::vector<MapGrid*>& MapCells::MapGrids() { return S().mapGrids; }

void MapCells::CreateCells(int32_t width, int32_t height)
{
    ClearCells();
    S().width = width;
    S().height = height;
    for (int32_t x = 0; x < width; x++) {
        for (int32_t y = 0; y < height; y++) {
            S().cells.push_back(std::make_unique<MapGrid>(Point(x, y)));
            S().mapGrids.push_back(S().cells.back().get());
        }
    }
}

void MapCells::ClearCells()
{
    S().mapGrids.clear();
    S().cells.clear();
}

bool MapCells::IsInBouds(Point point, int32_t mapWidth, int32_t mapHeight)
{
    return point.x >= 0 && point.x < mapWidth && point.y >= 0 && point.y < mapHeight;
}

bool MapCells::CheckAreaIntheBoundary(Point point, Point area) { return IsInBouds(point + area - Point::one); }

MapGrid* MapCells::GetMapGridData(Point point)
{
    if (!IsInBouds(point) || S().cells.empty()) return nullptr;
    return S().cells[size_t(point.x * S().height + point.y)].get();
}

std::vector<MapGrid*> MapCells::GetMapGridDatas(Point point, Point area)
{
    std::vector<MapGrid*> covered = GetContainMapGridDatas(point, area);
    for (int32_t missing = area.x * area.y - int32_t(covered.size()); missing > 0; missing--) {
        Debug::LogErrorFormat("GetMapGridDatas: the caller asks for a cell that is not on the map, X: {0} Y: {1}",
                              point.x, point.y);
    }
    return covered;
}

std::vector<MapGrid*> MapCells::GetContainMapGridDatas(Point point, Point area)
{
    std::vector<MapGrid*> covered;
    for (int32_t x = 0; x < area.x; x++) {
        for (int32_t y = 0; y < area.y; y++) {
            if (MapGrid* cell = GetMapGridData(point + Point(x, y))) covered.push_back(cell);
        }
    }
    return covered;
}

Vec3 MapCells::GetWorldPosByPoint(int32_t x, int32_t y) { return Layer().Coordinate2WorldPosition(Point(x, y)); }

Vec3 MapCells::GetWorldPosByPoint(Point point)
{
    return GetWorldPosByPoint(point.x, point.y) + Vec3(0, 0, 0.01f * float(point.x + point.y));
}

Vec3 MapCells::GetWorldPosByPointCenter(Point point)
{
    return GetWorldPosByPoint(point) + Vec3(0, Layer().IsoHeight() / 2);
}

Point MapCells::GetPointByWorldPos(Vec3 worldPos) { return Layer().WorldPosition2Coordinate(worldPos); }

Point MapCells::NearestCell(Vec3 worldPos)
{
    const Point below = GetPointByWorldPos(worldPos);
    return {std::clamp(below.x, 0, MapWidth() - 1), std::clamp(below.y, 0, MapHeight() - 1)};
}

Vec3 MapCells::GetSpatialPostion(const MapObject& object)
{
    return GetSpatialPostion(object.node->WorldPosition(), object.Area());
}

Vec3 MapCells::GetSpatialPostion(Vec3 position, Point area)
{
    static constexpr struct {
        Point area;
        engine::Vec2 offset;
    } offsets[] = {
        {{1, 1}, {0, 0.75f}}, {{2, 1}, {0.75f, 1.2f}}, {{1, 2}, {-1.46f, 0.75f}},
        {{2, 2}, {0, 1.5f}},  {{3, 3}, {0, 2.14f}},
    };
    for (const auto& known : offsets) {
        if (known.area == area) return position + known.offset;
    }
    return position;
}

std::vector<Point> MapCells::GetEnptyPlotList()
{
    std::vector<Point> empty;
    for (const MapGrid* cell : MapGrids()) {
        if (cell->Status() == MapGridState::UnlockAndCured && !cell->entity) empty.push_back(cell->point);
    }
    return empty;
}

std::vector<MapObject*> MapCells::GetCuredTerrain()
{
    std::vector<MapObject*> grounds;
    for (const MapGrid* cell : MapGrids()) {
        if (cell->Status() == MapGridState::UnlockAndCured && cell->Vegetation()) {
            grounds.push_back(cell->Vegetation().Get());
        }
    }
    return grounds;
}

MapObject* MapCells::GetMapObjectEntityByType(int32_t typeId)
{
    for (const MapGrid* cell : MapGrids()) {
        MapObject* object = cell->entity.Get();
        if (object && cell->Status() == MapGridState::UnlockAndCured && object->ObjectType() == typeId) return object;
    }
    return nullptr;
}
