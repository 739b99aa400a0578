#include "game/features/squads/LineUpPower.h"

#include <game_data.pb.h>

#include <cmath>

#include "engine/ui/Label.h"
#include "game/core/SharedTexts.h"
#include "game/features/alliance/LeagueModel.h"
#include "game/features/handbook/HandbookModel.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"

using namespace GameProto;

namespace {

int32_t WithTechnology(int32_t power, const SquadFight::SideBonuses& bonuses)
{
    return power < 1 ? power : power + int32_t(std::ceil(float(bonuses.life + 6 * bonuses.attack) / 4));
}

int32_t ValueOf(int32_t id)
{
    const MonsterAttributesData* row = TableDataMgr::GetSingleMonsterAttributesData(id);
    return row ? row->fightingValue : 0;
}

}  // namespace

int32_t LineUpPower::GetOwnerLineupCombat(const LineUp& lineUp)
{
    int32_t power = 0;
    for (const LineUpDragon& dragon : lineUp) power += dragon ? dragon->FightingValue() : 0;
    return WithTechnology(power, OwnBonuses());
}

int32_t LineUpPower::GetOtherLineupCombat(const google::protobuf::RepeatedPtrField<Monster_data>& dragons,
                                          const Alliance_black_tech& technology)
{
    int32_t power = 0;
    for (const Monster_data& dragon : dragons) power += ValueOf(int32_t(dragon.identity().monster_id()));
    return WithTechnology(power, OpponentBonuses(0, technology));
}

int32_t LineUpPower::WithHandbook(const LineUp& lineUp)
{
    int32_t power = GetOwnerLineupCombat(lineUp);
    return power + int32_t(float(power) * HandbookModel::HandbookBonus());
}

void LineUpPower::Show(const LineUp& lineUp, engine::Label* power, engine::Label* bonus)
{
    int32_t own = GetOwnerLineupCombat(lineUp);
    power->SetText(SharedTexts::IntToString(float(own)));
    bonus->SetText("+" + SharedTexts::Percent(HandbookModel::RoundedBonus()));
    bonus->node->SetActive(own != 0);
}

SquadFight::SideBonuses LineUpPower::OwnBonuses()
{
    return {.handbook = HandbookModel::HandbookBonus(),
            .attack = LeagueModel::GetOwnerTechnologyAddon(BLACK_TECH_TYPE_ATTACK),
            .life = LeagueModel::GetOwnerTechnologyAddon(BLACK_TECH_TYPE_HP)};
}

SquadFight::SideBonuses LineUpPower::OpponentBonuses(uint32_t handbookBonus, const Alliance_black_tech& technology)
{
    SquadFight::SideBonuses bonuses{.handbook = float(handbookBonus) / 100000};
    for (const Black_tech_data& one : technology.list()) {
        int32_t addition = LeagueModel::GetOtherTechnologyAddon(one.type(), int32_t(one.level()));
        if (one.type() == BLACK_TECH_TYPE_ATTACK) bonuses.attack = addition;
        if (one.type() == BLACK_TECH_TYPE_HP) bonuses.life = addition;
    }
    return bonuses;
}
