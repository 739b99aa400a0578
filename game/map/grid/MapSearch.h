#pragma once
#include <vector>

#include "game/map/grid/Point.h"

class MapGrid;
struct MapObjectData;

// Finds room on the map. A place is given as the list of cells that an object would cover, the anchor first. An empty
// list means that there is no room.
class MapSearch {
public:
    using Cells = std::vector<MapGrid*>;

    // The nearest place for an object, in a spiral around a cell, or around (0, 0) if the point is off the map. Cells
    // of `mapGridList` count as free, even if an object stands on them. Cells of `ignoreList` are never used.
    enum class Near { Point, Same };  // Same: begins at the nearest object of the same kind, if there is one
    static Cells GetPlacableGrids(Point point, const MapObjectData& gridData, const Cells& ignoreList = {},
                                  const Cells& mapGridList = {}, Near near = Near::Point);
    // The place for something that an object produces, within `radius` rings of cells around the object.
    static Cells GetDerivativedArea(Point point, Point selfArea, Point area, int32_t radius);
    static Cells GetUnLockButDeadMapGrids(Point point);  // the nearest dead cells, three at most
    static bool HasEmptyPlot();

    // The cell at the point, then the cells around an object that stands there, ring after ring. Cells under clouds are
    // left out. `area` is the size of the object, `radius` the number of rings; -1 covers the whole map.
    static Cells SpiralOrder(Point point, Point area, int32_t radius);
    // The places of a rectangle of nine rows, whose columns go from 0 to `right`: ring after ring from the outside in,
    // each clockwise from its upper left corner. A place is column * 9 + row. Empty while no map is loaded.
    static std::vector<int32_t> SpiralOrder(int32_t right);

    // ---- while an object is dragged: it may be over any land that is not locked, whatever stands there
    static Cells IsLegalMovement(Point point, Point area);
    // The place one step from `stayChange`, the object's last cell, towards `inputPoint`: along x or, if the object
    // does not fit there, along y. If both cells have the same x, the object stays.
    static Cells IsLegalMovementOptimization(Point inputPoint, Point stayChange, Point area);
};
