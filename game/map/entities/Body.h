#pragma once
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Math.h"
#include "engine/motion/Tween.h"
#include "game/map/entities/WorkerLists.h"

class HPSlider;
class MapObject;
struct BulletData;

// The hit points of monsters and of objects that monsters can destroy; all other objects have 0. Keeps the list of
// attackers and shows a health bar during a fight. With its last hit point the object dies and leaves the loot of its
// DestructEventData.
class Body {
public:
    explicit Body(MapObject& object) : object(object) {}

    void ResetHP();  // full health, as the object's row says
    void Clear();    // when the object leaves the map, dead or alive

    int64_t MaxHP() const { return maxHP; }
    int64_t CurrentHP() const { return currentHP; }
    void Destruct(const BulletData& bullet);  // a shot has hit the object
    void DeductionHP(int64_t damage);
    engine::Vec3 HitPosition() const;  // in the world: the middle of the object's picture

    // ---- attackers: monsters that fight the object or are on their way to it
    void IncreaseAttacker(MapObject& attacker);
    void RemoveAttacker(MapObject& attacker);
    void ClearAllAttacker();
    // Orbs of life power that fly to the object and will damage it (see Purification).
    void IncreasePurificationPower(MapObject* orb);
    void RemovePurificationPower(MapObject* orb);
    bool NeedsHpSlider() const;

    // ---- for raids and wars
    // Restores full health, with more hit points than the object's row says: `share` of them is added (0.1 for 10 %),
    // and then `addition`.
    void RaiseMaxHP(float share, int32_t addition);
    void SetHP(int64_t hp) { currentHP = maxHP = hp; }
    void BindHpSlider();
    engine::Event<MapObject*, const BulletData&>& Event_BeAttacked() { return beAttacked; }
    engine::Event<MapObject*>& Event_SelfDeadBeforAnimation() { return selfDeadBeforeAnimation; }
    // The handler returns how many seconds the object takes to die.
    engine::Event<float(MapObject*)>& Event_GetDyingAnimationDuration() { return getDyingAnimationDuration; }
    engine::Event<MapObject*>& Event_DeathAnimationFinish() { return deathAnimationFinish; }
    void PauseDyingAnimation() { dyingAnimation.Pause(); }
    void ResumeDyingAnimation() { dyingAnimation.Play(); }
    // Skips the rest of the animation. What follows it, such as loot and removal, happens at once.
    void EndDying() { dyingAnimation.Kill(true); }

    // ---- the steps of the last two states (see Status.cpp)
    void DeadAnimationStatusEnter();
    void DeadStatusEnter();

private:
    void CalculateDestructStatus();
    void SelfDead();
    void DeathAnimationFinish();
    void DestroyOutPut();

    MapObject& object;
    int64_t maxHP = 0, currentHP = 0;
    WorkerLists attackers;
    std::vector<engine::Ref<MapObject>> purificationPowerList;
    engine::Ref<HPSlider> hpSlider;
    engine::Tween dyingAnimation;
    engine::Event<MapObject*, const BulletData&> beAttacked;
    engine::Event<MapObject*> selfDeadBeforeAnimation, deathAnimationFinish;
    engine::Event<float(MapObject*)> getDyingAnimationDuration;
};
