#include "game/map/fights/Restraint.h"

#include "game/tables/AllianceRows.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/SharedLooks.h"

namespace {

bool Beats(MonsterType attacker, MonsterType victim)
{
    return victim >= MonsterType::Normal && victim <= MonsterType::Defender &&
           Restraint::GetRestraintType(victim) == attacker;
}

}  // namespace

MonsterType Restraint::TypeOfFighter(int32_t id)
{
    if (const auto* monster = TableDataMgr::GetSingleMonsterAttributesData(id)) return MonsterType(monster->type);
    if (const auto* boss = TableDataMgr::GetSingleBossAttributesData(id)) return MonsterType(boss->type);
    return MonsterType::None;
}

RestraintRelationship Restraint::GetRestraintRelationship(int32_t attacker, int32_t destruct)
{
    MonsterType mine = TypeOfFighter(attacker), other = TypeOfFighter(destruct);
    if (Beats(mine, other)) return RestraintRelationship::Restraint;
    return Beats(other, mine) ? RestraintRelationship::Berestraint : RestraintRelationship::None;
}

MonsterType Restraint::GetRestraintType(MonsterType type)
{
    switch (type) {
        case MonsterType::Harvester:
            return MonsterType::Attacker;
        case MonsterType::Builder:
            return MonsterType::Harvester;
        case MonsterType::Attacker:
            return MonsterType::Defender;
        case MonsterType::Defender:
            return MonsterType::Normal;
        default:
            return MonsterType::Builder;
    }
}
