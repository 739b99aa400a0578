#pragma once
#include "engine/core/Math.h"
#include "game/map/entities/Purification.h"
#include "game/map/grid/MapSearch.h"
#include "game/map/grid/Point.h"

class MapLayers;
class MapObject;
struct MapObjectData;

// Puts objects onto cells and takes them off again. Each operation updates the object, its cells, the layers and the
// saved rows together.
class MapPlacing {
public:
    // ---- existing objects
    // Takes the object off its old cells and puts its anchor at the point.
    static void SetMapObjectEntity(Point point, MapObject& entity);
    // Frees the object's cells, but leaves them in its staticMapGridList. Then put the object down elsewhere or remove
    // it.
    static void TakeOutMapObjectEntity(MapObject& entity);
    static void MoveMapObject(Point point, MapObject& entity);  // with an animation
    // Takes the object off the map and returns it to its pool.
    static void RemoveMapObjectEntity(MapObject& entity);
    static void RemoveMapObjectEntity(Point point);
    static void RemoveMapObjectEntityByID(int32_t id);  // the first object with this id
    // Puts the object's node back to the point, without an animation, and into the drawing order there.
    static void SetMapObjectToNormolPostion(MapObject& entity, Point point);

    // ---- new objects. Null if there is no such object or no such cell.
    static MapObject* AddMapObjectOnGrid(Point point, int32_t entityId);
    // At a position, without covering cells.
    static MapObject* AddMapObjectOnPosition(Point point, int32_t entityId);
    static MapObject* AddMapObjectOnPosition(engine::Vec3 worldPos, int32_t entityId);

    // Creates an object that something has produced: on the nearest free cells, or at the position itself if the object
    // moves freely. Purification power flies off as an orb instead.
    struct Dropped {
        bool noRoom = false;          // no object was created
        MapObject* onGrid = nullptr;  // the new object if it stands on cells; the caller reports it to the server
    };
    static Dropped OutPutOneMapObject(engine::Vec3 worldPos, const MapObjectData& data, int32_t remainAmount = 0,
                                      PurificationPowerSourceType type = PurificationPowerSourceType::None,
                                      MapSearch::Near near = MapSearch::Near::Point);

    // Connects the layers to the map: their nodes come from the pools of MapRegistry, and are entered in the cells.
    static void AddLayerHandlers(MapLayers& layers);
};
