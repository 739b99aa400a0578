#include "game/map/fights/BulletData.h"

#include <algorithm>
#include <cmath>

#include "game/map/entities/MapObject.h"
#include "game/map/fights/Fight.h"
#include "game/map/fights/Restraint.h"

namespace {
constexpr float Restraint_Coefficient = 0.25f;
}

BulletData::BulletData(MapObject& shooter, MapObject& target, const BulletInfoData& row)
    : attacker(&shooter),
      victim(&target),
      info(&row),
      speed(shooter.fighter.BulletSpeed()),
      mainDamage(shooter.fighter.BaseDamage()),
      isFromMonster(shooter.IsMonster())
{
    if (!shooter.fight || !shooter.fight->IsFighting()) return;
    Fight::Bonus bonus = shooter.fight->GetAttackIncrease(shooter);
    float strength = (1 + bonus.share) * float(shooter.fighter.BaseDamage()) +
                     float(bonus.addition) / float(std::max(shooter.fighter.BulletCount(), 1));
    relationship = Restraint::GetRestraintRelationship(shooter.Id(), target.Id());
    bool isWeaker = relationship == RestraintRelationship::Berestraint;
    mainDamage = int32_t(std::ceil(isWeaker ? strength * (1 - Restraint_Coefficient) : strength));
    if (relationship == RestraintRelationship::Restraint) {
        restraintDamage = int32_t(std::ceil(strength * Restraint_Coefficient));
    }
}
