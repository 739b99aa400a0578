#include "game/tables/Loot.h"

#include <network.pb.h>

#include "game/core/RandomMgr.h"
#include "game/tables/FestivalRows.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"

using namespace GameProto;

namespace {

enum ItemType { Object = 1, LootRow = 2 };
using Action = std::optional<Random_action>;

const MapObjectData* Roll(const OutputData& output, Action action);

const MapObjectData* RollRow(int32_t id, Action action)
{
    const LootData* row = TableDataMgr::GetSingleLootData(id);
    return row ? Roll(row->outputItems, action) : nullptr;
}

const MapObjectData* Take(const ObjectInfo& info, Action action)
{
    if (info.itemType == LootRow) return RollRow(info.itemIndex, action);
    return info.itemType == Object ? TableDataMgr::GetSingleMapObjectData(info.itemIndex) : nullptr;
}

bool Hits(const ObjectInfo& info, Action action)
{
    const bool isKnown = info.itemType == Object || info.itemType == LootRow;
    // The same seed gives the same game only if as many numbers are drawn as ever. For an entry of unknown type, a
    // number is drawn only when there is no action.
    if (!action) return int32_t(RandomMgr::Random().Next(RandomMgr::MAX_VALUE)) < info.rate && isKnown;
    auto result = info.itemType == LootRow ? RANDOM_RESULT_LOOT_ID : RANDOM_RESULT_OBJECT_ID;
    return isKnown && RandomMgr::RandomRange(0, RandomMgr::MAX_VALUE, *action, result) < info.rate;
}

const MapObjectData* Roll(const OutputData& output, Action action)
{
    for (const ObjectInfo& info : output.rateLootList) {
        if (Hits(info, action)) return Take(info, action);
    }
    return output.defaultLoot ? Take(*output.defaultLoot, action) : nullptr;
}

}  // namespace

std::vector<Item> ItemsOf(const std::vector<int32_t>& pairs)
{
    std::vector<Item> items;
    for (size_t i = 0; i + 1 < pairs.size(); i += 2) items.push_back({pairs[i], pairs[i + 1]});
    return items;
}

const MapObjectData* OutputData::GetOutputResult() const { return Roll(*this, {}); }
const MapObjectData* OutputData::GetRandOutputResult(Random_action action) const { return Roll(*this, action); }
const MapObjectData* OutputData::GetObjectIndexFromLootTable(int32_t id) { return RollRow(id, {}); }
const MapObjectData* OutputData::GetRandObjectIndexFromLootTable(int32_t id, Random_action action)
{
    return RollRow(id, action);
}

const LotteryItemData* LotteryOutputData::GetOutputResult() const
{
    if (lotteryItemDatas.empty()) return nullptr;
    uint32_t total = 0;
    for (const LotteryItemData& one : lotteryItemDatas) total += one.rate;
    uint32_t drawn = RandomMgr::Random().Next(1, total);
    for (const LotteryItemData& one : lotteryItemDatas) {
        if (drawn <= one.rate) return &one;
        drawn -= one.rate;
    }
    return &lotteryItemDatas.back();
}
