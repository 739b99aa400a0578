#include "game/features/squads/PlunderLineUpData.h"

#include <algorithm>

#include "game/tables/MapObjectRows.h"
#include "game/ui/SharedLooks.h"

MonsterType PlunderLineUpData::Type() const { return monsterdata ? MonsterType(monsterdata->type) : MonsterType::None; }
int32_t PlunderLineUpData::FightingValue() const { return monsterdata ? monsterdata->fightingValue : 0; }

void PlunderLineUpData::SetGoToBattle(bool entered)
{
    goToBattle = entered;
    Event_GoToBattleStateChange.Raise(entered);
}

void PlunderLineUpData::SetIsDie(bool died)
{
    isDie = died;
    Event_IsDieStateChange.Raise(died);
}

int32_t CountOf(const LineUp& lineUp)
{
    return int32_t(std::ranges::count_if(lineUp, [](const LineUpDragon& dragon) { return bool(dragon); }));
}
