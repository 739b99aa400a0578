#include "game/map/grid/MapSearch.h"

#include <algorithm>

#include "game/core/Debug.h"
#include "game/map/entities/MapObject.h"
#include "game/map/entities/MapRegistry.h"
#include "game/map/grid/MapCells.h"
#include "game/map/grid/MapGrid.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"

namespace {

using Cells = MapSearch::Cells;

// Calls `visit` with the start and then with each cell of the rings around the area, until `visit` returns true. Each
// ring begins on its west side and goes round clockwise.
template <class F>
void Spiral(Point start, Point area, int32_t radius, F visit)
{
    if (MapGrid* cell = MapCells::GetMapGridData(start); cell && visit(cell)) return;
    if (radius < 0) radius = std::max(MapCells::MapWidth(), MapCells::MapHeight());
    Point at = start;
    for (int32_t ring = 0; ring < radius; ring++) {
        // Steps along the sides of this ring. The first step west leads onto it.
        const int32_t wide = area.x + 2 * ring + 1, high = area.y + 2 * ring + 1;
        struct Side {
            Point way;
            int32_t steps;
        };
        for (auto [way, steps] : {Side{Point::west, 1}, Side{Point::north, high - 1}, Side{Point::east, wide},
                                  Side{Point::south, high}, Side{Point::west, wide}}) {
            for (int32_t step = 0; step < steps; step++) {
                at = at + way;
                MapGrid* cell = MapCells::GetMapGridData(at);
                if (cell && !cell->sealLock && visit(cell)) return;
            }
        }
    }
}

bool Has(const Cells& cells, const MapGrid* cell) { return std::ranges::find(cells, cell) != cells.end(); }

// The cells of an area if all of them are on the map and pass the test `fits`, else an empty list.
template <class F>
Cells CellsIfAllFit(Point anchor, Point area, F fits)
{
    Cells cells = MapCells::GetContainMapGridDatas(anchor, area);
    if (int32_t(cells.size()) != area.x * area.y || !std::ranges::all_of(cells, fits)) cells.clear();
    return cells;
}

bool HasCuredVegetation(const MapGrid* cell)
{
    return cell->Vegetation() && cell->Status() == MapGridState::UnlockAndCured;
}

// Where the search begins: at the nearest object of the same kind on cured land, else at the first one of its type.
Point StartNearSame(Point start, const MapObjectData& gridData)
{
    const MapRegistry::ObjectList* alike = MapRegistry::GetMapObjectEntityListByID(gridData.id);
    if (alike && !alike->empty()) {
        engine::Vec3 from = MapCells::GetWorldPosByPoint(start);
        auto distance = [from](Point to) { return (MapCells::GetWorldPosByPoint(to) - from).Length(); };
        bool found = false;
        start = Point::zero;  // stands for none yet, so an object in this corner gives way to any other
        for (const MapObject* object : *alike) {
            if (object->staticMapGridList.empty()) continue;
            const MapGrid* first = object->staticMapGridList.front();
            if (first->Status() != MapGridState::UnlockAndCured) continue;
            if (start == Point::zero || distance(first->point) < distance(start)) start = first->point;
            found = true;
        }
        if (found) return start;
    }
    const MapObject* related = MapCells::GetMapObjectEntityByType(gridData.objectType);
    return related ? related->StaticPos() : start;
}

}  // namespace

Cells MapSearch::SpiralOrder(Point point, Point area, int32_t radius)
{
    Cells order;
    Spiral(point, area, radius, [&](MapGrid* cell) {
        order.push_back(cell);
        return false;
    });
    return order;
}

std::vector<int32_t> MapSearch::SpiralOrder(int32_t right)
{
    constexpr int32_t rows = 9;
    std::vector<int32_t> order;
    if (right < 0 || MapCells::MapGrids().empty()) return order;
    std::vector<bool> seen(size_t((right + 1) * rows));
    auto indexOf = [](Point place) { return size_t(place.x * rows + place.y); };
    Point at, way(1, 0);
    while (order.size() < seen.size()) {
        order.push_back(int32_t(indexOf(at)));
        seen[indexOf(at)] = true;
        const Point next = at + way;
        if (!MapCells::IsInBouds(next, right + 1, rows) || seen[indexOf(next)]) way = {-way.y, way.x};  // turns right
        at = at + way;
    }
    for (int32_t place : order) Debug::LogFormat("{0}", place);
    Debug::LogFormat("{0}", order.size());
    return order;
}

Cells MapSearch::GetPlacableGrids(Point point, const MapObjectData& gridData, const Cells& ignoreList,
                                  const Cells& mapGridList, Near near)
{
    Point start = MapCells::IsInBouds(point) ? point : Point::zero;
    if (near == Near::Same) start = StartNearSame(start, gridData);
    Point area = MapObject::AreaOf(gridData);
    Cells place;
    auto fits = [&](const MapGrid* anchor) {
        place = CellsIfAllFit(anchor->point, area, [&](const MapGrid* cell) {
            return HasCuredVegetation(cell) && (!cell->entity || Has(mapGridList, cell)) && !Has(ignoreList, cell);
        });
        return !place.empty();
    };
    Spiral(start, area, -1, fits);
    // The rings lie around the area at the start, and leave out its other cells.
    for (const MapGrid* anchor : MapCells::GetContainMapGridDatas(start, area)) {
        if (!place.empty() || fits(anchor)) break;
    }
    return place;
}

Cells MapSearch::GetDerivativedArea(Point point, Point selfArea, Point area, int32_t radius)
{
    Cells around = SpiralOrder(point, selfArea, radius);
    for (const MapGrid* anchor : around) {
        Cells place = CellsIfAllFit(anchor->point, area, [&](const MapGrid* cell) {
            return HasCuredVegetation(cell) && !cell->entity && Has(around, cell);
        });
        if (!place.empty()) return place;
    }
    return {};
}

Cells MapSearch::GetUnLockButDeadMapGrids(Point point)
{
    Cells dead;
    Spiral(point, Point::one, -1, [&](MapGrid* cell) {
        if (cell->Status() == MapGridState::UnlockButDead && cell->deadLandData && cell->Vegetation())
            dead.push_back(cell);
        return dead.size() == 3;
    });
    return dead;
}

bool MapSearch::HasEmptyPlot()
{
    constexpr int32_t plain = 10108;  // any object that covers a single cell will do
    const MapObjectData* row = TableDataMgr::GetSingleMapObjectData(plain);
    return row && !GetPlacableGrids(MapCells::GetPointByWorldPos({}), *row).empty();
}

// ---- while an object is dragged

Cells MapSearch::IsLegalMovement(Point point, Point area)
{
    return CellsIfAllFit(
        point, area, [](const MapGrid* cell) { return cell->Vegetation() && cell->Status() != MapGridState::Locked; });
}

Cells MapSearch::IsLegalMovementOptimization(Point inputPoint, Point stayChange, Point area)
{
    const Point way(std::clamp(inputPoint.x - stayChange.x, -1, 1), std::clamp(inputPoint.y - stayChange.y, -1, 1));
    Cells place = IsLegalMovement(stayChange + Point(way.x, 0), area);
    return place.empty() ? IsLegalMovement(stayChange + Point(0, way.y), area) : place;
}
