#pragma once
#include <cstdint>
#include <memory>
#include <vector>

#include "engine/core/Dict.h"

struct ChainGroupData;
struct ChainTypeData;
struct MapObjectData;

// How well the player knows a map object. The status never falls.
enum class HandbookStatus {
    Locked,            // the player has never had one
    UnlockButNoClick,  // the player has had one, but has not opened its card yet
    Unlocked,
};

// The card of one map object in the handbook.
class Handbook_IdData {
public:
    Handbook_IdData(const MapObjectData& row, bool isLast) : row(row), isLast(isLast) {}

    const MapObjectData& TableData() const { return row; }
    bool IsLast() const { return isLast; }  // the last of its chain, which cannot be merged into anything else
    HandbookStatus Status() const { return status; }
    void SetStatus(HandbookStatus value);  // refuses a lower status
    void InitializeStatus(HandbookStatus value) { status = value; }

private:
    const MapObjectData& row;
    bool isLast;
    HandbookStatus status = HandbookStatus::Locked;
};

// A chain: things that merge into one another, the lowest first.
class Handbook_ObjectTypeData {
public:
    explicit Handbook_ObjectTypeData(const ChainTypeData& row);

    const ChainTypeData& TableData() const { return row; }
    const std::vector<std::shared_ptr<Handbook_IdData>>& GoodsDataList() const { return goodsDataList; }
    const engine::Dict<int32_t, std::shared_ptr<Handbook_IdData>>& GoodsDataDic() const { return goodsDataDic; }
    int32_t TotalCount() const { return int32_t(goodsDataList.size()); }
    int32_t UnlockCount() const;  // cards that the player has looked at
    HandbookStatus Status() const { return status; }
    void SetStatus(HandbookStatus value) { status = value; }

private:
    const ChainTypeData& row;
    std::vector<std::shared_ptr<Handbook_IdData>> goodsDataList;
    engine::Dict<int32_t, std::shared_ptr<Handbook_IdData>> goodsDataDic;  // by map object
    HandbookStatus status = HandbookStatus::Locked;
};

// A group of the handbook, such as all buildings.
class Handbook_GroupData {
public:
    explicit Handbook_GroupData(const ChainGroupData& row);

    const ChainGroupData& TableData() const { return row; }
    const std::vector<std::shared_ptr<Handbook_ObjectTypeData>>& ObjectTypeDataList() const
    {
        return objectTypeDataList;
    }
    const engine::Dict<int32_t, std::shared_ptr<Handbook_ObjectTypeData>>& ObjectTypeDataDic() const
    {
        return objectTypeDataDic;
    }
    int32_t TotalCount() const { return totalCount; }
    int32_t UnlockedCount() const;
    HandbookStatus Status() const { return status; }
    void SetStatus(HandbookStatus value);  // refuses a status that is not higher
    void InitializeStatus(HandbookStatus value) { status = value; }

private:
    const ChainGroupData& row;
    std::vector<std::shared_ptr<Handbook_ObjectTypeData>> objectTypeDataList;
    engine::Dict<int32_t, std::shared_ptr<Handbook_ObjectTypeData>> objectTypeDataDic;
    int32_t totalCount = 0;
    HandbookStatus status = HandbookStatus::Locked;
};
