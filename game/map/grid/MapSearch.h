#pragma once
#include <vector>

#include "game/map/grid/Point.h"

class MapGrid;
struct MapObjectData;

// Finds room. Places are lists of the cells that an object would cover, its anchor first; an empty one is no room.
class MapSearch {
public:
    using Cells = std::vector<MapGrid*>;

    // The nearest place for an object, in a spiral around a cell. What stands on the cells `mapGridList` is on its way
    // out; those of `ignoreList` must not be used.
    enum class Near { Point, Same };  // Same: around objects of its own kind, if there are any
    static Cells GetPlacableGrids(Point point, const MapObjectData& gridData, const Cells& ignoreList = {},
                                  const Cells& mapGridList = {}, Near near = Near::Point);
    // Room for something that an object brings forth, within so many rings around it.
    static Cells GetDerivativedArea(Point point, Point selfArea, Point area, int32_t radius);
    static Cells GetUnLockButDeadMapGrids(Point point);  // the three nearest dead cells
    static bool HasEmptyPlot();

    // The cells around a point and around what stands there with its area, ring after ring. Covered ones are left out.
    // -1: the whole map.
    static Cells SpiralOrder(Point point, Point area, int32_t radius);

    // ---- while something is dragged: over all land that is not locked, whatever stands there
    static Cells IsLegalMovement(Point point, Point area);
    // One step from where it last was towards the finger.
    static Cells IsLegalMovementOptimization(Point inputPoint, Point stayChange, Point area);
};
