#pragma once
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Math.h"
#include "engine/motion/Tween.h"
#include "game/map/entities/WorkerLists.h"

class HPSlider;
class MapObject;
struct BulletData;

// The hit points of monsters and of what they can destroy; others have none. It knows who attacks it, and shows its bar
// for as long. Who loses the last point dies, and leaves behind what its row says.
class Body {
public:
    explicit Body(MapObject& object) : object(object) {}

    void ResetHP();  // whole again
    void Clear();    // when the object leaves the map, dead or alive

    int64_t MaxHP() const { return maxHP; }
    int64_t CurrentHP() const { return currentHP; }
    void Destruct(const BulletData& bullet);  // it was hit
    void DeductionHP(int64_t damage);
    engine::Vec3 HitPosition() const;  // the middle of it

    // ---- who is after it: by their state they still come, or already fight
    void IncreaseAttacker(MapObject& attacker);
    void RemoveAttacker(MapObject& attacker);
    void ClearAllAttacker();
    // Orbs on their way to it.
    void IncreasePurificationPower(MapObject* orb);
    void RemovePurificationPower(MapObject* orb);
    bool IsInFight() const;

    // ---- for those who direct a fight
    void Strengthen(float share, int32_t addition);  // whole again, with so much more than its row gives it
    void ShowBar();
    engine::Event<MapObject*, const BulletData&>& Event_BeAttacked() { return beAttacked; }
    engine::Event<MapObject*>& Event_SelfDeadBeforAnimation() { return selfDeadBeforeAnimation; }
    engine::Event<float(MapObject*)>& Event_GetDyingAnimationDuration() { return getDyingAnimationDuration; }
    engine::Event<MapObject*>& Event_DeathAnimationFinish() { return deathAnimationFinish; }
    void PauseDyingAnimation() { dyingAnimation.Pause(); }
    void ResumeDyingAnimation() { dyingAnimation.Play(); }
    void EndDying() { dyingAnimation.Kill(true); }  // at once, with all that follows

    // ---- its last two states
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
