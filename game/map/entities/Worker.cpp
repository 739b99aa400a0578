#include "game/map/entities/Worker.h"

#include "game/map/entities/MapObject.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"

int32_t Worker::APCeiling() const { return attributes ? attributes->ap : 0; }

void Worker::Rest()
{
    attributes = object.IsMonster() ? TableDataMgr::GetSingleMonsterAttributesData(object.Id()) : nullptr;
    currentAP = APCeiling();
}
