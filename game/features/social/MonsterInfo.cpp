#include "game/features/social/MonsterInfo.h"

#include <game_data.pb.h>

#include "game/core/GlobalVariable.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/CommonItemFrame.h"

FIELDS(MonsterInfo, Component, haveMonster, noMonster, commonItemFrame, monsterIcon, powerText)

void MonsterInfo::Created()
{
    haveMonster->click.Add(this, [this] {
        if (otherMonsterData) Event_OnOtherMonsterClick.Raise(*otherMonsterData);
    });
}

void MonsterInfo::RefreshSlefUI(const GameProto::Monster_data* monster)
{
    otherMonsterData = monster ? std::make_shared<const GameProto::Monster_data>(*monster) : nullptr;
    haveMonster->node->SetActive(monster);
    noMonster->SetActive(!monster);
    if (!monster) return;
    auto id = int32_t(monster->identity().monster_id());
    const MonsterAttributesData* powers = TableDataMgr::GetSingleMonsterAttributesData(id);
    monsterIcon->sprite = GlobalVariable::GetMonsterAvatar(id);
    powerText->SetText(engine::ToText(powers ? powers->fightingValue : 0));
    commonItemFrame->RefreshUI(id, true, true);
}
