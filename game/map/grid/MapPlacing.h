#pragma once
#include "engine/core/Math.h"
#include "game/map/entities/Purification.h"
#include "game/map/grid/MapSearch.h"
#include "game/map/grid/Point.h"

class MapGrid;
class MapLayers;
class MapObject;
struct MapObjectData;

// Puts objects onto cells and takes them off again. An object and its cells know each other at any moment, and the
// layers and what is saved follow at once.
class MapPlacing {
public:
    // ---- an object that is there. Set takes it from wherever it was; its anchor lies at the point.
    static void SetMapObjectEntity(Point point, MapObject& entity);
    static void TakeOutMapObjectEntity(MapObject& entity);  // it remembers its cells, they forget it
    static void MoveMapObject(Point point, MapObject& entity);
    // Off the map and into its pool.
    static void RemoveMapObjectEntity(MapObject& entity);
    static void RemoveMapObjectEntity(Point point);
    static void RemoveMapObjectEntityByID(int32_t id);  // the first of them
    // Back to where it belongs, in place and in drawing order.
    static void SetMapObjectToNormolPostion(MapObject& entity, Point point);

    // ---- a new one. Null when there is no such object or no such cell.
    static MapObject* AddMapObjectOnGrid(Point point, int32_t entityId);
    // Without cells of its own.
    static MapObject* AddMapObjectOnPosition(Point point, int32_t entityId);
    static MapObject* AddMapObjectOnPosition(engine::Vec3 worldPos, int32_t entityId);

    // Drops something that was produced: on the nearest free cells, or into the air if it floats.
    struct Dropped {
        bool noRoom = false;          // and nothing was made
        MapObject* onGrid = nullptr;  // for the report of what is new on the cells
    };
    static Dropped OutPutOneMapObject(engine::Vec3 worldPos, const MapObjectData& data, int32_t remainAmount = 0,
                                      PurificationPowerSourceType type = PurificationPowerSourceType::None,
                                      MapSearch::Near near = MapSearch::Near::Point);

    // Has every layer tell the cells what it places in them.
    static void LinkLayers(MapLayers& layers);
};
