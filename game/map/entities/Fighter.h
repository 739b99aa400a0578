#pragma once
#include <cstdint>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Math.h"

class MapObject;
struct BossAttributesData;

// How a monster fights, be it the player's or an evil one: it walks into range, aims, shoots, pauses, and begins again
// until its target is gone.
class Fighter {
public:
    explicit Fighter(MapObject& object) : object(object) {}

    void InitializeAttackData();  // reads the monster's row, each time the instance is taken from the pool
    void InitializeBossAttackData(const BossAttributesData& row);
    void RandomAttackDistance();

    int32_t BaseDamage() const { return weapon.damage; }        // of one shot
    float BulletSpeed() const { return weapon.bulletSpeed; }    // units a second
    int32_t BulletCount() const { return weapon.bulletCount; }  // shots in each attack

    void AttackTargetDead();  // called by the target when it dies
    engine::Event<MapObject*>& Event_AttackTargetDead() { return attackTargetDead; }

    // ---- the steps of its states (see Status.cpp)
    void MoveToAttackStatusEnter();
    void MoveToAttackStatusUpdate();
    void AttackFrontStatusEnter();
    void AttackFrontStatusUpdate();
    void AttackAnimationStatusEnter();
    void ShootWaitStatusEnter();
    void ShootWaitStatusUpdate();
    void AttackRearStatusEnter();
    void AttackRearStatusUpdate();
    void LeaveAttackers();  // at the end of each of these states

private:
    struct Weapon {
        std::vector<float> distances;  // the range from which attackDistance is drawn
        float frontTime = 0, rearTime = 0;
        float shootTime = 0;  // seconds in which all shots of an attack are fired
        float bulletSpeed = 0;
        int32_t bulletCount = 0, damage = 0, bulletId = 0;
    };
    template <class Row>
    static Weapon WeaponOf(const Row* row);

    void JoinAttackers();  // adds the monster to its target's attackers when a state begins; LeaveAttackers removes it
    bool CheckTarget();    // if there is none, or the fight is not on, the monster becomes idle
    void Face();
    void Attack();

    MapObject& object;
    Weapon weapon;
    float attackDistance = 0;
    float timer = 0;         // seconds in the present state
    int32_t shotsFired = 0;  // in the present attack
    engine::Event<MapObject*> attackTargetDead;
};
