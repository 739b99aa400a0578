#pragma once
#include <vector>

#include "engine/core/Owner.h"
#include "engine/motion/Tween.h"

class HPSlider;
class MapObject;

// The hit points of monsters and of what they can destroy; others have none. Who loses the last one dies, and leaves
// behind what its row says.
class Body {
public:
    explicit Body(MapObject& object) : object(object) {}

    void ResetHP();  // whole again
    void Clear();    // when the object leaves the map, dead or alive

    int64_t MaxHP() const { return maxHP; }
    int64_t CurrentHP() const { return currentHP; }
    void DeductionHP(int64_t damage);

    // Orbs on their way to it. As long as there are any, its bar shows.
    void IncreasePurificationPower(MapObject* orb);
    void RemovePurificationPower(MapObject* orb);

    // ---- its last two states
    void DeadAnimationStatusEnter();
    void DeadStatusEnter();

private:
    void SelfDead();
    void DestroyOutPut();

    MapObject& object;
    int64_t maxHP = 0, currentHP = 0;
    std::vector<engine::Ref<MapObject>> purificationPowerList;
    engine::Ref<HPSlider> hpSlider;
    engine::Tween dyingAnimation;
};
