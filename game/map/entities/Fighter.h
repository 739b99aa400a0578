#pragma once
#include <cstdint>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Math.h"

class MapObject;
struct BossAttributesData;

// A monster, good or evil, as one that fights. It comes near enough, aims, shoots and takes breath, and begins again
// until its target is gone.
class Fighter {
public:
    explicit Fighter(MapObject& object) : object(object) {}

    void Prepare();  // by its row, for each life
    void PrepareAsBoss(const BossAttributesData& row);
    void RandomAttackDistance();

    // Of one shot.
    int32_t BaseDamage() const { return weapon.damage; }
    float BulletSpeed() const { return weapon.bulletSpeed; }
    int32_t BulletCount() const { return weapon.bulletCount; }  // in each attack

    void AttackTargetDead();  // told by the target
    engine::Event<MapObject*>& Event_AttackTargetDead() { return attackTargetDead; }

    // ---- its states
    void MoveToAttackStatusEnter();
    void MoveToAttackStatusUpdate();
    void AttackFrontStatusEnter();
    void AttackFrontStatusUpdate();
    void AttackAnimationStatusEnter();
    void ShootWaitStatusEnter();
    void ShootWaitStatusUpdate();
    void AttackRearStatusEnter();
    void AttackRearStatusUpdate();
    void LeaveTarget();  // at the end of each of them

private:
    struct Weapon {
        std::vector<float> distances;  // the shortest and the longest
        float frontTime = 0, rearTime = 0;
        float spineShootTime = 0;  // in which all shots are fired
        float bulletSpeed = 0;
        int32_t bulletCount = 0, damage = 0, bulletId = 0;
    };
    template <class Row>
    static Weapon WeaponOf(const Row* row);

    void EngageTarget();  // anew in each state, for the one before it has left
    bool HasTarget();     // otherwise it stops
    void Face();
    void Attack();

    MapObject& object;
    Weapon weapon;
    float attackDistance = 0;
    engine::Vec3 aside;  // so that those who come the same way do not stand in one place
    float timer = 0;     // seconds in the present state
    int32_t alreadySendBulletCount = 0;
    engine::Event<MapObject*> attackTargetDead;
};
