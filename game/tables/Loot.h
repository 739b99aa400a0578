#pragma once
#include <cstdint>
#include <optional>
#include <vector>

#include "engine/assets/Record.h"

namespace GameProto {
enum Random_action : int;
}
struct MapObjectData;

struct Item {
    int32_t id = 0;
    int32_t count = 0;
    bool operator==(const Item&) const = default;
};
RECORD(Item, id, count)

// Converts a table's list "id, count, id, count".
std::vector<Item> ItemsOf(const std::vector<int32_t>& pairs);

// One possible result of a roll. In a table it may stand as [itemType, itemIndex, rate].
struct ObjectInfo {
    int32_t itemType = 0;  // 1: itemIndex is a map object, 2: a row of the loot table
    int32_t itemIndex = 0;
    int32_t rate = 0;  // in ten-thousandths
    bool operator==(const ObjectInfo&) const = default;
};
RECORD(ObjectInfo, itemType, itemIndex, rate)

// What a map object may yield. The entries are rolled one after another; the first hit counts, or else the default.
struct OutputData {
    std::vector<ObjectInfo> rateLootList;
    std::optional<ObjectInfo> defaultLoot;

    // Rolls for one map object; null for none. With an action, RandomMgr records the draws.
    const MapObjectData* GetOutputResult() const;
    const MapObjectData* GetRandOutputResult(GameProto::Random_action action) const;
    // These two roll a row of the loot table.
    static const MapObjectData* GetObjectIndexFromLootTable(int32_t id);
    static const MapObjectData* GetRandObjectIndexFromLootTable(int32_t id, GameProto::Random_action action);

    bool operator==(const OutputData&) const = default;
};
RECORD(OutputData, rateLootList, defaultLoot)
