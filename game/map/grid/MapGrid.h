#pragma once
#include <functional>

#include "engine/core/Owner.h"
#include "game/map/grid/Point.h"

class MapObject;
struct DeadLandData;
namespace engine {
class Tween;
}

enum class MapGridState { Locked, UnlockButDead, UnlockAndCured };

// One cell of the loaded map: how far it has come from locked to cured, and what stands on each of its layers. An
// object over several cells stands in each of them. References to objects read as empty once these left the map.
class MapGrid : public engine::Owner {
public:
    explicit MapGrid(Point point) : point(point) {}

    const Point point;

    MapGridState Status() const { return status; }
    // Also draws what stands here in the looks of that state.
    void SetStatus(MapGridState next);
    // Hears every change with the old and the new state, also when they are equal. While a map is built there is none.
    std::function<void(MapGrid&, MapGridState last, MapGridState next)> Event_GameRuningMapGridStatusChanged;

    const DeadLandData* deadLandData = nullptr;  // how dead it is; null once it is cured
    int32_t CurPurificationValue() const { return curPurificationValue; }
    void SetCurPurificationValue(int32_t value);  // cures the cell when that is enough

    int32_t entityId = 0;       // the table id of what was last put here
    int32_t vegetationHue = 0;  // what grows here
    int32_t vegetationId = 0;
    int32_t sealLockId = 0;  // of the locked area; 0 for none

    engine::Ref<MapObject> wall;
    engine::Ref<MapObject> entity;
    engine::Ref<MapObject> sealLock;
    const engine::Ref<MapObject>& Vegetation() const { return vegetation; }
    void SetVegetation(MapObject* ground);  // which takes on what grows here

    // Its ground and the coast below it come up out of the surf. Nothing else moves, and no place changes.
    engine::Tween PlayMoveAnimationY(float time);

private:
    MapGridState status = MapGridState::Locked;
    int32_t curPurificationValue = 0;
    engine::Ref<MapObject> vegetation;
};
