#include "game/features/shop/CommonShopGameData.h"

#include "engine/core/Format.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/ShopRows.h"
#include "game/tables/TableDataMgr.h"

int32_t CommonShopGameData::ShopID() const { return buildTableData ? buildTableData->id : otherTableData->id; }

int32_t CommonShopGameData::Price() const
{
    return buildTableData ? buildTableData->PriceAfter(buyCount) : otherTableData->PriceAfter(buyCount);
}

int32_t CommonShopGameData::Currency() const
{
    return buildTableData ? buildTableData->currency : otherTableData->currency;
}

int32_t CommonShopGameData::UnlockStart() const
{
    return buildTableData ? buildTableData->unlockStarCount : otherTableData->unlockStar;
}

int32_t CommonShopGameData::PlacedObject() const
{
    return buildTableData ? buildTableData->buildTerrainID : otherTableData->index;
}

int32_t CommonShopGameData::ShownObject() const
{
    return buildTableData ? buildTableData->buildingID : otherTableData->index;
}

const std::string& CommonShopGameData::Name() const
{
    const MapObjectData* object = TableDataMgr::GetSingleMapObjectData(ShownObject());
    return L10NMgr::GetText(object ? object->name : 0);
}

std::string CommonShopGameData::DescribeObject(int32_t id)
{
    if (const MonsterAttributesData* monster = TableDataMgr::GetSingleMonsterAttributesData(id)) {
        return engine::Format("{0} {1}\n{2} {3}", L10NMgr::GetText(Words::DragonPower), monster->dragonPower,
                              L10NMgr::GetText(Words::Strength), monster->fightingValue);
    }
    const MapObjectData* object = TableDataMgr::GetSingleMapObjectData(id);
    return L10NMgr::GetText(object ? object->describe : 0);
}
