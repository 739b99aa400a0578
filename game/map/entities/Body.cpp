#include "game/map/entities/Body.h"

#include "game/map/entities/MapObject.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"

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
