#pragma once
#include <functional>

#include "engine/core/Owner.h"
#include "game/map/grid/Point.h"

class MapObject;
struct DeadLandData;

// Locked cells cannot be used: sea, bridges, locked areas, and cells whose object only newer tables know.
enum class MapGridState { Locked, UnlockButDead, UnlockAndCured };

// One cell of the loaded map: its state, and the object on each of its layers. An object that covers several cells is
// entered in each of them. A reference to an object reads as empty once the object has left the map.
class MapGrid : public engine::Owner {
public:
    explicit MapGrid(Point point) : point(point) {}

    const Point point;

    MapGridState Status() const { return status; }
    // Also changes the looks of everything on the cell, calls the handler below, and notes the change to be saved.
    void SetStatus(MapGridState next);
    // Called by SetStatus, even if the old and the new state are equal. Not set until the map is built.
    std::function<void(MapGrid&, MapGridState last, MapGridState next)> Event_GameRuningMapGridStatusChanged;

    const DeadLandData* deadLandData = nullptr;  // table row of the cell's dead land; null once the cell is cured
    int32_t CurPurificationValue() const { return curPurificationValue; }
    void SetCurPurificationValue(int32_t value);  // cures the cell if the value suffices

    int32_t entityId = 0;       // table id of the object that was last created here
    int32_t vegetationHue = 0;  // colour of the vegetation
    int32_t vegetationId = 0;
    int32_t sealLockId = 0;  // id of the locked area to which the cell belongs; 0 for none

    engine::Ref<MapObject> wall;
    engine::Ref<MapObject> entity;
    engine::Ref<MapObject> sealLock;
    const engine::Ref<MapObject>& Vegetation() const { return vegetation; }
    void SetVegetation(MapObject* ground);  // also gives the ground the looks of this cell's vegetation

    // Lets the cell's ground and coast rise out of the sea to where they are now. Objects on the cell do not move.
    void PlayMoveAnimationY(float time);

private:
    MapGridState status = MapGridState::Locked;
    int32_t curPurificationValue = 0;
    engine::Ref<MapObject> vegetation;
};
