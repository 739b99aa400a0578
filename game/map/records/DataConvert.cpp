#include "game/map/records/DataConvert.h"

#include <network.pb.h>

#include "engine/core/Format.h"

using GameProto::Map_object_data;
using GameProto::Monster_data;
using GameProto::Monster_identity_data;

namespace {

uint32_t NotNegative(int32_t value)
{
    if (value < 0) throw std::out_of_range(engine::Format("The server takes no negative number, such as {0}", value));
    return uint32_t(value);
}

}  // namespace

// ---- objects for the server

Map_object_data DataConvert::GetMapObjectData(const MapObjectGameData& gameData)
{
    Map_object_data data = GetMapObjectData(gameData.id);
    data.set_name(gameData.name);
    data.set_hp(NotNegative(gameData.current_HP));
    data.set_left_tap_count(gameData.left_tap_count);
    data.set_tap_max_mount(gameData.tap_max_mount);
    data.set_left_collect_count(gameData.left_collect_count);
    data.set_collect_max_count(gameData.current_max_collect_mount);
    data.set_left_spawn_count(gameData.left_spawn_count);
    data.set_spawn_max_count(gameData.spawn_max_mount);
    data.set_remain_amount(NotNegative(gameData.remain_amount));
    data.set_shop_id(NotNegative(gameData.shop_id));
    data.set_status(GameProto::MAP_OBJECT_STATUS(gameData.status));
    data.set_sign_state(uint32_t(gameData.signState));
    data.set_delete_time(uint64_t(gameData.delete_time));
    data.set_dead_time(uint32_t(gameData.dead_time));
    data.set_task_id(uint32_t(gameData.taskID));
    for (const MapObjectGameData& inside : gameData.object_list) *data.add_include_objects() = GetMapObjectData(inside);
    return data;
}

Map_object_data DataConvert::GetMapObjectData(int32_t id)
{
    Map_object_data data;
    data.set_id(NotNegative(id));
    return data;
}

Map_object_data DataConvert::GetMapObjectData(std::span<const int32_t> rewardList)
{
    Map_object_data ball;  // pending: TrophyBallMgr::GetTrophyBallID()
    for (int32_t id : rewardList) *ball.add_include_objects() = GetMapObjectData(id);
    return ball;
}

// ---- objects for the client's own records

MapObjectGameData DataConvert::ConverServeMapObjectData(const Map_object_data& data, int32_t x, int32_t y)
{
    MapObjectGameData record{.id = int32_t(data.id()), .x = x, .y = y};
    record.current_HP = int32_t(data.hp());
    record.name = data.name();
    record.remain_amount = int32_t(data.remain_amount());
    record.left_tap_count = data.left_tap_count();
    record.tap_max_mount = data.tap_max_mount();
    record.left_collect_count = data.left_collect_count();
    record.current_max_collect_mount = data.collect_max_count();
    record.left_spawn_count = data.left_spawn_count();
    record.spawn_max_mount = data.spawn_max_count();
    record.shop_id = int32_t(data.shop_id());
    record.status = data.status();
    record.signState = int32_t(data.sign_state());
    record.delete_time = int32_t(data.delete_time());
    record.dead_time = int32_t(data.dead_time());
    record.taskID = int32_t(data.task_id());
    record.sleep_TimeStamp = data.building_data().timestamp();
    for (const auto& sleeper : data.building_data().monster_list()) {
        record.sleeper_List.push_back(GetMonsterIDData(sleeper));
    }
    for (const auto& inside : data.include_objects()) {
        record.object_list.push_back(ConverServeMapObjectData(inside, x, y));
    }
    return record;
}

MapObjectGameData DataConvert::ConverServerMapObjectData(const Monster_data& monster, int32_t monsterId)
{
    MapObjectGameData record{.id = monsterId};
    record.only_id = int32_t(monster.identity().only_id());
    record.actionPoints = int32_t(monster.ap());
    record.name = monster.name();
    if (monster.mount_id()) record.object_list.push_back({.id = int32_t(monster.mount_id())});
    return record;
}

MonsterIDData DataConvert::GetMonsterIDData(const Monster_identity_data& serverData)
{
    return {int32_t(serverData.monster_id()), int32_t(serverData.only_id())};
}
