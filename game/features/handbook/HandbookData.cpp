#include "game/features/handbook/HandbookData.h"

#include "game/core/Debug.h"
#include "game/tables/HandbookRows.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"

void Handbook_IdData::SetStatus(HandbookStatus value)
{
    if (value < status) return Debug::LogErrorFormat("反向解锁图鉴,错误，id:{0}，请联系负责的开发人员", row.id);
    status = value;
}

Handbook_ObjectTypeData::Handbook_ObjectTypeData(const ChainTypeData& row) : row(row)
{
    for (int32_t id : row.illustrationList) {
        const MapObjectData* object = TableDataMgr::GetSingleMapObjectData(id);
        if (!object) continue;
        goodsDataList.push_back(std::make_shared<Handbook_IdData>(*object, id == row.illustrationList.back()));
        goodsDataDic[id] = goodsDataList.back();
    }
}

int32_t Handbook_ObjectTypeData::UnlockCount() const
{
    return int32_t(
        std::ranges::count(goodsDataList, HandbookStatus::Unlocked, [](auto& one) { return one->Status(); }));
}

Handbook_GroupData::Handbook_GroupData(const ChainGroupData& row) : row(row)
{
    for (int32_t id : row.items) {
        const ChainTypeData* type = TableDataMgr::GetSingleChainTypeData(id);
        if (!type) continue;
        objectTypeDataList.push_back(std::make_shared<Handbook_ObjectTypeData>(*type));
        objectTypeDataDic[id] = objectTypeDataList.back();
        totalCount += objectTypeDataList.back()->TotalCount();
    }
}

int32_t Handbook_GroupData::UnlockedCount() const
{
    int32_t count = 0;
    for (const auto& type : objectTypeDataList) count += type->UnlockCount();
    return count;
}

void Handbook_GroupData::SetStatus(HandbookStatus value)
{
    if (value <= status) return Debug::LogErrorFormat("反向解锁图鉴组别,错误，id:{0}，请联系负责的开发人员", row.id);
    status = value;
}
