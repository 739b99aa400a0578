#pragma once
#include <cstdint>

#include "engine/core/Owner.h"
#include "game/map/entities/WorkerLists.h"

class PolluteSlider;

// A piece of living ground as evil monsters see it. When the first of them is through with it, its cell is dead.
class PolluteTarget {
public:
    explicit PolluteTarget(MapObject& object) : object(object) {}

    void IncreasePolluter(MapObject& polluter);  // it is on its way
    void BePollute(MapObject& polluter);         // it is there
    void RemovePolluter(MapObject& polluter);
    void ClearAllPolluter();
    void BecomesDeathTrap(int32_t deadLevel);

    float Progress() const;  // of the one who will be first, 0 to 1

private:
    void CalculateBePolluteStatus();

    MapObject& object;
    WorkerLists polluters;
    engine::Ref<PolluteSlider> slider;
};
