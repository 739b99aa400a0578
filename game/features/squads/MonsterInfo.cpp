#include "game/features/squads/MonsterInfo.h"

#include <game_data.pb.h>

#include "game/features/squads/PlunderLineUpData.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/CommonItemFrame.h"
#include "game/ui/SharedLooks.h"

COMPONENT(MonsterInfo)

void MonsterInfo::Created()
{
    haveMonster->click.Add(this, [this] {
        if (otherMonsterData) Event_OnOtherMonsterClick.Raise(*otherMonsterData);
        if (selfMonsterData) Event_OnSelfMonsterClick.Raise(*selfMonsterData);
    });
}

void MonsterInfo::RefreshSlefUI(const GameProto::Monster_data* monster)
{
    otherMonsterData = monster ? std::make_shared<const GameProto::Monster_data>(*monster) : nullptr;
    selfMonsterData = nullptr;
    int32_t id = monster ? int32_t(monster->identity().monster_id()) : 0;
    const MonsterAttributesData* powers = TableDataMgr::GetSingleMonsterAttributesData(id);
    Show(id, powers ? powers->fightingValue : 0);
}

int32_t MonsterInfo::RefreshOtherUI(const LineUpDragon& dragon)
{
    otherMonsterData = nullptr;
    selfMonsterData = dragon;
    int32_t power = dragon ? dragon->FightingValue() : 0;
    Show(dragon ? dragon->objectdata->id : 0, power);
    return power;
}

void MonsterInfo::Show(int32_t id, int32_t power)
{
    haveMonster->node->SetActive(id != 0);
    noMonster->SetActive(id == 0);
    if (id == 0) return;
    monsterIcon->sprite = SharedLooks::GetMonsterAvatar(id);
    powerText->SetText(engine::ToText(power));
    commonItemFrame->RefreshUI(id, {.monsterAvatar = true, .playAnimation = true});
}
