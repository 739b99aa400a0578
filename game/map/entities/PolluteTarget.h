#pragma once
#include <cstdint>

#include "engine/core/Event.h"
#include "game/map/entities/WorkerLists.h"

class MapGrid;
class PolluteSlider;

// A piece of cured ground that evil monsters pollute. Its cell dies as soon as one of them has finished.
class PolluteTarget {
public:
    explicit PolluteTarget(MapObject& object) : object(object) {}

    void IncreasePolluter(MapObject& polluter);  // the monster is on its way
    void BePollute(MapObject& polluter);         // the monster begins
    void RemovePolluter(MapObject& polluter);
    void ClearAllPolluter();
    void BecomesDeathTrap(int32_t deadLevel);  // the cell dies; `deadLevel` is a row of DeadLandData

    float Progress() const;  // of the monster that is ahead of the others, 0 to 1

    static inline engine::GameEvent<const MapGrid&> Event_CellDies;  // the cell is still cured then

private:
    void CalculateBePolluteStatus();

    MapObject& object;
    WorkerLists polluters;
    engine::Ref<PolluteSlider> slider;
};
