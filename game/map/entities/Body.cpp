#include "game/map/entities/Body.h"

#include <network.pb.h>

#include <algorithm>

#include "engine/core/Random.h"
#include "engine/scene/Drawing.h"
#include "engine/scene/SpriteView.h"
#include "game/analytics/GuideLogUpLoad.h"
#include "game/core/Debug.h"
#include "game/core/Deeds.h"
#include "game/core/GlobalVariable.h"
#include "game/map/entities/MapObject.h"
#include "game/map/fights/BulletData.h"
#include "game/map/fights/Fight.h"
#include "game/map/grid/MapPlacing.h"
#include "game/map/loot/Deliver.h"
#include "game/map/MapBuild.h"
#include "game/map/records/ObjectReport.h"
#include "game/map/widgets/HPSlider.h"
#include "game/presentation/AnimMgr.h"
#include "game/presentation/VFXMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/RaidRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/LayerDef.h"

using engine::Vec3;

namespace {

constexpr float DYING_ANIMATION_DURATION_NORMAL = 1;

// Draws one kind of object and adds its id several times: a random number from the range `count`, but never its upper
// end unless both ends are equal.
void DrawOneKind(const OutputData& items, const std::vector<int32_t>& count, std::vector<int32_t>& ids)
{
    const MapObjectData* row = count.size() == 2 ? items.GetOutputResult() : nullptr;
    if (row) ids.insert(ids.end(), size_t(std::max(engine::Random::Shared().Int(count[0], count[1]), 0)), row->id);
}

}  // namespace

void Body::ResetHP()
{
    maxHP = 0;
    if (object.GetDestructType() != DestructType::CannotBeDestroy) {
        const DestructEventData* row = TableDataMgr::GetSingleDestructEventData(object.Id());
        if (row) maxHP = row->hp;
    }
    if (object.IsMonster()) {
        const MonsterAttributesData* row = TableDataMgr::GetSingleMonsterAttributesData(object.Id());
        if (row) maxHP = row->bloodVolume;
    }
    currentHP = maxHP;
}

void Body::RaiseMaxHP(float share, int32_t addition)
{
    const MonsterAttributesData* row = TableDataMgr::GetSingleMonsterAttributesData(object.Id());
    if (row) currentHP = maxHP = int32_t(std::ceil((share + 1) * float(row->bloodVolume) + float(addition)));
}

void Body::Clear()
{
    dyingAnimation.Kill();
    ClearAllAttacker();
    purificationPowerList.clear();
    if (hpSlider) hpSlider->Hide();
    beAttacked.Clear();
    selfDeadBeforeAnimation.Clear();
    getDyingAnimationDuration.Clear();
    deathAnimationFinish.Clear();
}

Vec3 Body::HitPosition() const
{
    const engine::Drawing* picture = object.Picture();
    if (!picture) return object.node->WorldPosition();
    return picture->node->WorldPosition() + Vec3(0, picture->LocalBounds().Middle().y * object.node->WorldScale().y);
}

// ---- hits

void Body::Destruct(const BulletData& bullet)
{
    if (MapBuild::IsMapInitialzeLoading() || MapBuild::IsMapClearing() || currentHP == 0) return;
    constexpr int32_t withTurnedHitEffect = 5;  // this type's hit effect shows at a random angle
    auto rotate = bullet.info->type == withTurnedHitEffect ? VFXMgr::Rotate::Yes : VFXMgr::Rotate::No;
    VFXMgr::PlayBulletHitEffect(bullet.info->hitEffect, HitPosition(), rotate, SortingLayerDef::MAP_EFFECT, 2);
    beAttacked.RaiseToAll(&object, bullet);
    if (object.fight) {  // a raid or war, which shows the damage itself
        if (object.fight->IsFighting()) DeductionHP(bullet.TotalDamage());
        return;
    }
    const Color& color = bullet.isFromMonster ? AnimMgr::Enemy_Destruct_Color : AnimMgr::Self_Destruct_Color;
    Vec3 overItsBar = object.TipPosition() + Vec3(0, 0.45f);
    AnimMgr::PlayFightingTipAnimation(engine::ToText(bullet.mainDamage), color, overItsBar, false);
    // On the developers' test map, shots do no damage.
    if (GlobalVariable::GameState() != GameState::TestChapter) DeductionHP(bullet.TotalDamage());
}

void Body::DeductionHP(int64_t damage)
{
    if (currentHP == 0) return;  // it is dead already
    currentHP = std::max<int64_t>(currentHP - damage, 0);
    if (hpSlider) hpSlider->SetValueWithAniamtion(currentHP, maxHP);
    if (currentHP == 0) SelfDead();
}

// ---- attackers

void Body::IncreaseAttacker(MapObject& attacker)
{
    if (attacker.CurrentStatus() == StatusName::MoveToAttack) {
        attackers.AddApproaching(attacker);
    } else {
        attackers.AddWorking(attacker);
    }
    CalculateDestructStatus();
    BindHpSlider();
}

// Does not hide the health bar: an attacker also leaves the list for a moment whenever it goes from one state of its
// attack to the next. HPSlider hides itself once nobody attacks any more.
void Body::RemoveAttacker(MapObject& attacker)
{
    if (attackers.Remove(attacker)) CalculateDestructStatus();
}

void Body::ClearAllAttacker()
{
    if (attackers.Empty()) return;
    attackers.SendAway();
    CalculateDestructStatus();
}

void Body::CalculateDestructStatus()
{
    object.SetCurrentItemStatus(attackers.Role(ItemStatus::AttackTarget, ItemStatus::BeAttacking));
}

void Body::IncreasePurificationPower(MapObject* orb)
{
    if (currentHP == 0) return;
    purificationPowerList.push_back(orb);
    BindHpSlider();
}

void Body::RemovePurificationPower(MapObject* orb)
{
    std::erase_if(purificationPowerList, [orb](const auto& one) { return !one || one.Get() == orb; });
}

bool Body::NeedsHpSlider() const
{
    if (object.fight) return object.fight->IsFighting() && currentHP > 0;
    return !attackers.Empty() || !purificationPowerList.empty();
}

void Body::BindHpSlider()
{
    if (!hpSlider && currentHP > 0 && NeedsHpSlider()) hpSlider = HPSlider::Show(object);
}

// ---- death

void Body::SelfDead()
{
    selfDeadBeforeAnimation.RaiseToAll(&object);
    Debug::LogFormat("{0}死亡！", object.node->Name());
    Deeds::Tell({object.IsZombies() ? Deed::Killed : Deed::Destroyed, object.Id()});
    purificationPowerList.clear();
    std::vector<engine::Ref<MapObject>> winners;
    for (MapObject* attacker : attackers.All()) winners.push_back(attacker);
    // After this an object on cells is back in its pool, which may already have handed it out again: don't use it
    // below.
    object.SwitchStatus(object.IsGroundObject() ? StatusName::DeadStatus : StatusName::DeadAnimationStatus);
    for (const auto& winner : winners) {
        if (winner) winner->fighter.AttackTargetDead();
    }
}

void Body::DeadAnimationStatusEnter()
{
    if (!object.EntityNode()) return DeathAnimationFinish();
    float seconds = getDyingAnimationDuration.Raise(&object).value_or(DYING_ANIMATION_DURATION_NORMAL);
    auto end = [this] { DeathAnimationFinish(); };
    dyingAnimation = AnimMgr::PlayMonsterDeathAnimation(object, seconds, Alive(&object, end));
}

void Body::DeathAnimationFinish()
{
    // A copy, for the member is cleared when the object returns to its pool.
    engine::Event<MapObject*> finished = deathAnimationFinish;
    object.SwitchStatus(StatusName::DeadStatus);
    finished.Raise(&object);
}

void Body::DeadStatusEnter()
{
    if (object.fight) return object.fight->Died(object);
    DestroyOutPut();
    MapPlacing::RemoveMapObjectEntity(object);
}

void Body::DestroyOutPut()
{
    GuideLogUpLoad::GuideLogMapObjectEvent(GuideLog_MapObjectType::Delete, engine::ToText(object.Id()));
    const DestructEventData* row = TableDataMgr::GetSingleDestructEventData(object.Id());
    if (!row || object.GetDestructType() == DestructType::CannotBeDestroy) return;
    ObjectReport report;
    std::vector<int32_t> left;
    DrawOneKind(row->outputItems, row->outputCount, left);
    DrawOneKind(row->extraOutputItems, row->extraOutputCount, left);
    Deliver(left, object.node->WorldPosition(), report, MapSearch::Near::Same);
    report.Log(GuideLog_MapObjectType::Delete);  // only what the object leaves
    if (object.IsGroundObject()) report.Remove(object);
    report.Send(GameProto::OBJECT_ACT_TYPE_NIL);
}
