#include "game/features/squads/SquadFight.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Format.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/scene/Node.h"
#include "game/core/Debug.h"
#include "game/map/entities/MapObject.h"
#include "game/map/fights/BulletData.h"
#include "game/map/fights/Restraint.h"
#include "game/presentation/AnimMgr.h"

using engine::Vec3;
using enum FightingCamp;

namespace {

constexpr float DYING_ANIMATION_DURATION_NORMAL = 1, DYING_ANIMATION_DURATION_LAST_ONE = 0.5f;

bool Stands(const SquadFight::Member& member) { return member.fighter && member.fighter->body.CurrentHP() > 0; }

}  // namespace

SquadFight::~SquadFight() { Clear(); }

// ---- who takes part

void SquadFight::SetSideBonuses(FightingCamp camp, const SideBonuses& bonuses) { sideBonuses[Place(camp)] = bonuses; }

void SquadFight::Join(MapObject& fighter, FightingCamp camp)
{
    squads[Place(camp)].push_back({.fighter = &fighter, .id = fighter.Id()});
    fighter.fight = this;
    const SideBonuses& bonuses = sideBonuses[Place(camp)];
    fighter.body.RaiseMaxHP(bonuses.handbook, bonuses.life);
    fighter.body.Event_BeAttacked().Add(
        this, [this](MapObject* victim, const BulletData& bullet) { CountAndShowDamage(*victim, bullet); });
    // The last dragon of a side dies faster, so that the player does not wait for the end of the fight.
    fighter.body.Event_GetDyingAnimationDuration().Add(this, [this, camp](MapObject*) {
        return Living(camp) > 0 ? DYING_ANIMATION_DURATION_NORMAL : DYING_ANIMATION_DURATION_LAST_ONE;
    });
}

void SquadFight::Enter(MapObject& fighter)
{
    Member* member = Find(fighter);
    if (!member) return;
    member->hasEntered = true;
    if (isFighting) fighter.body.BindHpSlider();
}

void SquadFight::Clear()
{
    isFighting = false;
    for (Squad& squad : squads) {
        for (Member& member : squad) {
            if (member.fighter && member.fighter->fight == this) member.fighter->fight = nullptr;
        }
        squad.clear();
    }
    CancelAll();
}

int32_t SquadFight::Living(FightingCamp camp) const { return int32_t(std::ranges::count_if(SquadOf(camp), Stands)); }

SquadFight::Member* SquadFight::Find(const MapObject& fighter)
{
    for (Squad& squad : squads) {
        for (Member& member : squad) {
            if (member.fighter.Get() == &fighter) return &member;
        }
    }
    return nullptr;
}

FightingCamp SquadFight::GetMonsterFightingCamp(const MapObject& fighter) const
{
    for (FightingCamp camp : {PlayerCamp, EnemyCamp}) {
        for (const Member& member : SquadOf(camp)) {
            if (member.fighter.Get() == &fighter) return camp;
        }
    }
    return None;
}

Fight::Bonus SquadFight::GetAttackIncrease(const MapObject& fighter) const
{
    const SideBonuses& bonuses = sideBonuses[Place(GetMonsterFightingCamp(fighter))];
    return {bonuses.handbook, bonuses.attack};
}

// ---- the course of the fight

// If the rules have pauses, the fighters of a side begin one after another, so that they do not all strike at the same
// moment.
void SquadFight::StartFighting()
{
    if (isFighting) return Debug::Log("正在战斗中");
    isFighting = true;
    for (Squad& squad : squads) {
        float pause = 0;
        for (Member& member : squad) {
            member.pause = pause;
            pause += Pause();
            if (member.hasEntered && Stands(member)) member.fighter->body.BindHpSlider();
        }
    }
    FightingCamp winner = CalculateFightingResult();
    if (winner == None) return;
    Stop();
    Event_OnEndOfFighting.Raise(winner);
}

void SquadFight::Stop() { isFighting = false; }

float SquadFight::Pause() const { return engine::Random::Shared().Float(rules.shortestPause, rules.longestPause); }

void SquadFight::Idle(MapObject& fighter)
{
    Member* member = isFighting ? Find(fighter) : nullptr;
    if (!member || !member->hasEntered) return;
    member->pause -= engine::Time::Delta();
    if (member->pause > 0) return;
    FightingCamp others = GetMonsterFightingCamp(fighter) == PlayerCamp ? EnemyCamp : PlayerCamp;
    MapObject* target = MatchingAttackTargetForOne(fighter, SquadOf(others));
    member->pause = Pause();
    const bool wasAlone = std::exchange(member->isAlone, !target);
    if (!target && !wasAlone) Debug::Log("", "Fighting", "无法找到战斗对象");
    if (!target) return;
    Debug::Log("", "Fighting", "匹配战斗序列：" + fighter.node->Name() + "--攻击--" + target->node->Name());
    fighter.SpecifiedTargetObject(target);
}

// Of two opponents at the same distance, this returns the one later in their squad's list.
MapObject* SquadFight::MatchingAttackTargetForOne(const MapObject& fighter, const Squad& others) const
{
    MapObject* best = nullptr;
    auto way = [&](const MapObject& one) {
        return (one.node->WorldPosition() - fighter.node->WorldPosition()).Length();
    };
    for (const Member& other : others) {
        if (!other.hasEntered || !Stands(other)) continue;
        if (best && rules.target == Target::First) break;
        if (!best || way(*other.fighter) <= way(*best)) best = other.fighter.Get();
    }
    return best;
}

void SquadFight::Died(MapObject& fighter)
{
    fighter.node->SetActive(false);
    FightingCamp winner = isFighting ? CalculateFightingResult() : None;
    if (winner == None) return;
    Stop();
    Event_OnEndOfFighting.Raise(winner);
}

// Dragons that have not entered yet count as living. When the last ones of both sides fall together, the player loses.
FightingCamp SquadFight::CalculateFightingResult() const
{
    if (Living(PlayerCamp) == 0) return EnemyCamp;
    return Living(EnemyCamp) == 0 ? PlayerCamp : None;
}

void SquadFight::CountAndShowDamage(MapObject& victim, const BulletData& bullet)
{
    for (Squad& squad : squads) {
        auto attacker = std::ranges::find(squad, bullet.attacker, &Member::fighter);
        if (attacker != squad.end()) attacker->hurt += bullet.TotalDamage();
    }
    const Vec3 overBar = {0, 0.6f}, place = victim.TipPosition() + overBar;
    bool isWeak = bullet.relationship == RestraintRelationship::Berestraint;
    const Color& side =
        GetMonsterFightingCamp(victim) == PlayerCamp ? AnimMgr::Self_Destruct_Color : AnimMgr::Enemy_Destruct_Color;
    AnimMgr::PlayFightingTipAnimation(engine::ToText(bullet.mainDamage), isWeak ? AnimMgr::Restraint_Color : side,
                                      place);
    if (bullet.restraintDamage < 1) return;
    AnimMgr::PlayFightingTipAnimation(engine::Format("<size=24>{0}</size>", bullet.restraintDamage),
                                      AnimMgr::Restraint_Color, place + Vec3(0.5f, -0.5f));
}
