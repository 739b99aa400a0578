#pragma once
#include "engine/assets/Record.h"

// Identifies a dragon by its table id and its unique number.
struct MonsterIDData {
    int32_t id = 0;
    int32_t only_id = 0;

    bool operator==(const MonsterIDData&) const = default;
};
RECORD(MonsterIDData, id, only_id)

// The saved state of a map object. Times are whole seconds unless stated otherwise.
struct MapObjectGameData {
    int32_t id = 0;
    int32_t x = 0;
    int32_t y = 0;
    int32_t current_HP = 0;
    int32_t status = 0;   // a MAP_OBJECT_STATUS: whether the object is locked
    int32_t only_id = 0;  // unique number of a dragon
    std::string name;
    int32_t actionPoints = 0;
    int32_t remain_amount = 0;  // how much gold or stone lies in a spilled heap
    int32_t left_tap_count = 0;
    int32_t tap_max_mount = 0;
    int32_t tap_recharge_time = 0;
    int32_t left_spawn_count = 0;
    int32_t spawn_max_mount = 0;
    int32_t spawn_recharge_time = 0;
    int32_t dead_time = 0;    // time left until the object's life ends
    int64_t delete_time = 0;  // when the object's life ends, by the server's clock
    int32_t left_collect_count = 0;
    int32_t current_max_collect_mount = 0;
    int32_t collect_recharge_time = 0;
    int32_t shop_id = 0;  // id of a building site's BuildShopData, or of what a special ball holds
    int32_t foundation_progress = 0;
    int64_t sleep_TimeStamp = 0;              // server time in ms when the next sleeper wakes; -1 for never
    std::vector<MonsterIDData> sleeper_List;  // the dragons that sleep in this house
    int32_t level_id = 0;
    std::vector<MapObjectGameData> object_list;  // what a loot ball holds, or the one thing that a dragon carries
    int32_t taskID = 0;                          // the task of an exchange stall
    int32_t signState = 0;                       // which timed jobs the object has; see JobFlags

    bool operator==(const MapObjectGameData&) const = default;
};
RECORD(MapObjectGameData, id, x, y, current_HP, status, only_id, name, actionPoints, remain_amount, left_tap_count,
       tap_max_mount, tap_recharge_time, left_spawn_count, spawn_max_mount, spawn_recharge_time, dead_time, delete_time,
       left_collect_count, current_max_collect_mount, collect_recharge_time, shop_id, foundation_progress,
       sleep_TimeStamp, sleeper_List, level_id, object_list, taskID, signState)

// The key of an object's record: the cell and id of an object on the ground, the id and unique number of one that
// moves.
struct MapObjectGameDataKey {
    int32_t x = 0;
    int32_t y = 0;
    int32_t id = 0;
    int32_t onlyId = 0;

    bool operator==(const MapObjectGameDataKey&) const = default;
};

template <>
struct std::hash<MapObjectGameDataKey> {
    size_t operator()(const MapObjectGameDataKey& key) const noexcept
    {
        return uint32_t(key.x) ^ (uint32_t(key.y) * 3) ^ (uint32_t(key.id) * 7) ^ (uint32_t(key.onlyId) * 13);
    }
};
