#include "game/map/entities/Fighter.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "game/audio/SoundMgr.h"
#include "game/core/Debug.h"
#include "game/core/GlobalVariable.h"
#include "game/map/entities/MapObject.h"
#include "game/map/fights/BulletBase.h"
#include "game/map/fights/BulletMgr.h"
#include "game/map/fights/Fight.h"
#include "game/tables/AllianceRows.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/RaidRows.h"
#include "game/tables/TableDataMgr.h"

using engine::Time;

// Speed factors for dragons on their way to a fight: by default, and when called by a double tap.
constexpr float Attack_Move_Speed = 3, DOUBLE_CLICK_SPEED = 5;

template <class Row>
Fighter::Weapon Fighter::WeaponOf(const Row* row)
{
    if (!row) return {};
    return {row->attackDistance, row->frontTime,   row->rearTime,     row->spineShootTime,
            row->bulletSpeed,    row->bulletCount, row->bulletDamage, row->bulletId};
}

void Fighter::InitializeAttackData()
{
    attackTargetDead.Clear();
    weapon = WeaponOf(object.worker.Attributes());
    if (!object.IsZombies()) return;
    if (OnIsland()) {
        Debug::LogError("错误，，大本营中出现了僵尸，，保留犯罪现场，找程序");
    }
    weapon = WeaponOf(TableDataMgr::GetSingleEnemyData(object.Id()));
}

void Fighter::InitializeBossAttackData(const BossAttributesData& row)
{
    weapon = {row.attackDistance, row.frontTime,   row.rearTime,     row.skeletonShootTime,
              row.bulletSpeed,    row.bulletCount, row.bulletDamage, row.bulletId};
}

void Fighter::RandomAttackDistance()
{
    const std::vector<float>& range = weapon.distances;
    attackDistance = range.size() == 2 ? engine::Random::Shared().Float(range[0], range[1]) : 0;
}

void Fighter::AttackTargetDead()
{
    object.SwitchStatus(StatusName::Idle);
    attackTargetDead.Raise(&object);
}

// ---- shared by the states

void Fighter::JoinAttackers()
{
    timer = 0;
    if (object.walk.targetObject) object.walk.targetObject->body.IncreaseAttacker(object);
}

void Fighter::LeaveAttackers()
{
    if (object.walk.targetObject) object.walk.targetObject->body.RemoveAttacker(object);
}

bool Fighter::CheckTarget()
{
    bool goesOn = object.walk.targetObject && (!object.fight || object.fight->IsFighting());
    if (!goesOn) object.SwitchStatus(StatusName::Idle);
    return goesOn;
}

void Fighter::Face() { object.walk.UpdateFaceDirection(object.walk.targetObject->node->WorldPosition()); }

// ---- the states

void Fighter::MoveToAttackStatusEnter() { JoinAttackers(); }

void Fighter::MoveToAttackStatusUpdate()
{
    if (!CheckTarget()) return;
    bool isNear = object.walk.CalculateDistance() <= attackDistance;
    if (isNear || (object.fight && !object.fight->Walks())) return object.SwitchStatus(StatusName::AttackFront);
    bool hurries = object.IsMonster() && !object.fight;
    object.walk.Move(!hurries ? 1 : object.walk.isDoubleClick ? DOUBLE_CLICK_SPEED : Attack_Move_Speed);
}

void Fighter::AttackFrontStatusEnter() { JoinAttackers(); }

void Fighter::AttackFrontStatusUpdate()
{
    if (!CheckTarget()) return;
    timer += Time::Delta();
    Face();
    if (weapon.frontTime <= timer) object.SwitchStatus(StatusName::AttackAnimation);
}

void Fighter::AttackAnimationStatusEnter()
{
    JoinAttackers();
    if (!CheckTarget()) return;
    Face();
    object.animation.PlayAttackAnimation();  // the animation switches to the state ShootWait
}

void Fighter::ShootWaitStatusEnter()
{
    JoinAttackers();
    shotsFired = 0;
}

// Fires at most one shot a frame, until the time is over (see Fight::FiresEveryShot).
void Fighter::ShootWaitStatusUpdate()
{
    if (!CheckTarget()) return;
    timer += Time::Delta();
    if (weapon.shootTime <= timer) {
        bool firesAll = object.fight && object.fight->FiresEveryShot();
        while (firesAll && shotsFired < weapon.bulletCount) Attack();
        return object.SwitchStatus(StatusName::AttackRear);
    }
    if (shotsFired >= weapon.bulletCount) return;
    float interval = weapon.shootTime / float(weapon.bulletCount);
    if (interval * float(shotsFired) <= timer) Attack();
}

void Fighter::Attack()
{
    shotsFired++;
    const BulletInfoData* info = TableDataMgr::GetSingleBulletInfoData(weapon.bulletId);
    BulletBase* bullet = info ? BulletMgr::GetOneBullet(*info) : nullptr;
    if (!bullet) return;
    SoundMgr::PlayAttack(info->sound);
    bullet->SetBulletData(BulletData(object, *object.walk.targetObject, *info));
}

void Fighter::AttackRearStatusEnter()
{
    JoinAttackers();
    object.animation.PlayIdleAnimation();
}

void Fighter::AttackRearStatusUpdate()
{
    if (!CheckTarget()) return;
    timer += Time::Delta();
    Face();
    if (weapon.rearTime <= timer) return object.SwitchStatus(StatusName::MoveToAttack);
    if (object.fight || !object.IsMonster()) return;
    // The player took the dragon while it aimed or shot, which must not be interrupted.
    if (object.IsDraged()) return object.SwitchStatus(StatusName::Drag);
    if (object.IsSelected()) object.SwitchStatus(StatusName::Select);
}
