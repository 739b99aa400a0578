#include "game/map/records/DataConvert.h"

#include <network.pb.h>

#include "engine/core/Format.h"
#include "engine/scene/Node.h"
#include "game/core/Debug.h"
#include "game/core/GlobalVariable.h"
#include "game/core/TimerMgr.h"
#include "game/map/entities/MapObject.h"
#include "game/map/loot/TrophyBall.h"
#include "game/map/loot/TrophyBallMgr.h"
#include "game/net/NetAPIDef.h"
#include "game/net/NetMgr.h"
#include "game/presentation/ShowObjectData.h"
#include "game/purse/CommonRewardData.h"
#include "game/purse/ComUtil.h"
#include "game/tables/ShopRows.h"

using GameProto::Add_object_info;
using GameProto::Coord;
using GameProto::Map_object_data;
using GameProto::Monster_data;
using GameProto::Monster_identity_data;
using GameProto::Shop_act_data;

namespace {

Monster_identity_data IdentityOf(const MonsterIDData& monster)
{
    Monster_identity_data identity;
    identity.set_only_id(DataConvert::UnsignedOrThrow(monster.only_id));
    identity.set_monster_id(DataConvert::UnsignedOrThrow(monster.id));
    return identity;
}

}  // namespace

uint32_t DataConvert::UnsignedOrThrow(int32_t value)
{
    if (value < 0) throw std::out_of_range(engine::Format("The server takes no negative number, such as {0}", value));
    return uint32_t(value);
}

Coord DataConvert::GetCoord(Point itemPoint)
{
    Coord cell;
    cell.set_x(UnsignedOrThrow(itemPoint.x));
    cell.set_y(UnsignedOrThrow(itemPoint.y));
    return cell;
}

// ---- objects for the server

Map_object_data DataConvert::GetMapObjectData(const MapObject& gameObject)
{
    MapObjectGameData record = GetMapObjectGameData(gameObject);
    if (gameObject.IsMonster()) record.object_list.clear();  // MonsterCollectOver reports what a dragon carries
    // Records cut hit points to 32 bits. That may leave a negative number, which UnsignedOrThrow would refuse.
    auto hp = uint32_t(std::exchange(record.current_HP, 0));

    Map_object_data data = GetMapObjectData(record);
    data.set_hp(hp);
    data.set_name(gameObject.node->Name());
    if (gameObject.ObjectType() == MapObject::SleepBuilding_ObjectType) {
        data.mutable_building_data()->set_timestamp(record.sleep_TimeStamp);
        for (const MonsterIDData& sleeper : record.sleeper_List) {
            *data.mutable_building_data()->add_monster_list() = IdentityOf(sleeper);
        }
    }
    return data;
}

Map_object_data DataConvert::GetMapObjectData(const MapObjectGameData& gameData)
{
    Map_object_data data = GetMapObjectData(gameData.id);
    data.set_name(gameData.name);
    data.set_hp(UnsignedOrThrow(gameData.current_HP));
    data.set_left_tap_count(gameData.left_tap_count);
    data.set_tap_max_mount(gameData.tap_max_mount);
    data.set_left_collect_count(gameData.left_collect_count);
    data.set_collect_max_count(gameData.current_max_collect_mount);
    data.set_left_spawn_count(gameData.left_spawn_count);
    data.set_spawn_max_count(gameData.spawn_max_mount);
    data.set_remain_amount(UnsignedOrThrow(gameData.remain_amount));
    data.set_shop_id(UnsignedOrThrow(gameData.shop_id));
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
    data.set_id(UnsignedOrThrow(id));
    return data;
}

Map_object_data DataConvert::GetMapObjectData(std::span<const int32_t> rewardList)
{
    Map_object_data ball = GetMapObjectData(TrophyBallMgr::GetTrophyBallID({rewardList.begin(), rewardList.end()}));
    for (int32_t id : rewardList) *ball.add_include_objects() = GetMapObjectData(id);
    return ball;
}

std::optional<Map_object_data> DataConvert::LootBallOf(const std::vector<CommonRewardData>& rewards)
{
    std::vector<int32_t> ids;
    for (const CommonRewardData& reward : rewards) {
        if (DirectModificationDataID::Has(reward.rewardID)) continue;
        ids.insert(ids.end(), reward.Pieces(), reward.rewardID);
    }
    return ids.empty() ? std::nullopt : std::optional(GetMapObjectData(ids));
}

Add_object_info DataConvert::GetAddObjData(const MapObject& object)
{
    Add_object_info info;
    *info.mutable_coord() = GetCoord(object.StaticPos());
    *info.mutable_object() = GetMapObjectData(object);
    return info;
}

Monster_data DataConvert::GetServerMonsterData(const MapObject& monster)
{
    Monster_data data;
    *data.mutable_identity() = IdentityOf(GetMonsterIDData(monster));
    data.set_name(monster.monsterName);
    data.set_ap(UnsignedOrThrow(monster.worker.CurrentAP()));
    return data;
}

std::optional<Monster_identity_data> DataConvert::GetMonsterIdentityData(const MapObject& gameObject)
{
    if (gameObject.IsMonster()) return IdentityOf(GetMonsterIDData(gameObject));
    Debug::LogError("从MapObject中获取服务器需要的失败，不是龙");
    return {};
}

// ---- what dragons do

void DataConvert::AddMonsterToServer(const MapObject& monster)
{
    if (!ServerKnowsMap()) return;
    GameProto::Update_monster_event event;
    event.set_type(GameProto::MONSTER_ACT_TYPE_ADD);
    *event.add_add_monster() = GetServerMonsterData(monster);
    NetMgr::CacheSend(NetAPIDef::eCTS_GAMESER_UPDATE_MONSTER, &event);
}

void DataConvert::DelMonsterToServer(const MapObject& monster)
{
    auto identity = GetMonsterIdentityData(monster);
    if (!identity || !ServerKnowsMap()) return;
    GameProto::Update_monster_event event;
    event.set_type(GameProto::MONSTER_ACT_TYPE_DELETE);
    *event.add_remove()->mutable_identity() = *identity;
    NetMgr::CacheSend(NetAPIDef::eCTS_GAMESER_UPDATE_MONSTER, &event);
}

void DataConvert::MonsterCollectOver(const MapObject& monster, const MapObject* source, Point cell, int32_t mountID)
{
    if (!ServerKnowsMap()) return;
    GameProto::Monster_collect_event event;
    *event.mutable_identity() = IdentityOf(GetMonsterIDData(monster));
    event.set_remove_ap(1);
    if (source) {
        *event.add_target_object() = GetAddObjData(*source);
    } else {
        *event.add_remove_coord() = GetCoord(cell);
    }
    event.set_mount_id(UnsignedOrThrow(mountID));
    NetMgr::CacheSend(NetAPIDef::eCTS_GAMESER_MONSTER_COLLECT, &event);
}

void DataConvert::MonsterLayDown(const MapObject& monster, const MapObject* onGrid, const MapObject* ball)
{
    if (!ServerKnowsMap()) return;
    const MapObject* laidDown = onGrid ? onGrid : ball;
    const Point place = onGrid ? onGrid->StaticPos() : monster.InstantPos();
    Debug::LogFormat("{0},ID:({1})放下:{2},坐标:{3}", monster.KnownAs(), monster.Id(),
                     laidDown ? laidDown->KnownAs() : "没有生成战利品球", place.ToString());
    GameProto::Monster_lay_down_event event;
    *event.mutable_identity() = IdentityOf(GetMonsterIDData(monster));
    if (onGrid) *event.add_add_object() = GetAddObjData(*onGrid);
    if (ball) *event.add_add_floating() = GetMapObjectData(*ball);
    NetMgr::CacheSend(NetAPIDef::eCTS_GAMESER_MONSTER_LAY_DOWN, &event);
}

// ---- objects for the client's own records

MapObjectGameData DataConvert::GetMapObjectGameData(const MapObject& gameObject)
{
    MapObjectGameData record{.id = gameObject.Id(), .x = gameObject.StaticPos().x, .y = gameObject.StaticPos().y};
    record.current_HP = int32_t(gameObject.body.CurrentHP());
    record.only_id = gameObject.monsterOnlyId;
    record.status = int32_t(gameObject.mapObjectStatus);
    record.signState = gameObject.jobFlags.MapObjectSignState();
    record.name = gameObject.IsMonster() ? gameObject.monsterName : gameObject.KnownAs();
    record.actionPoints = gameObject.worker.CurrentAP();
    record.remain_amount = gameObject.remain_amount;
    record.level_id = gameObject.Level();

    record.left_tap_count = gameObject.tap.ClickOutPutCurrentMount();
    record.tap_max_mount = gameObject.tap.ClickOutPutMaxMount();
    record.tap_recharge_time = gameObject.tap.ClickOutPutCooldownCurrentTime();
    record.left_spawn_count = gameObject.spawn.DerivativeCurrentMount();
    record.spawn_max_mount = gameObject.spawn.DerivativeCurrentMaxMount();
    record.spawn_recharge_time = gameObject.spawn.DerivativeTimeLeft();
    record.left_collect_count = gameObject.harvest.CurrentCollectMount();
    record.current_max_collect_mount = gameObject.harvest.CurrentMaxCollectMount();
    record.collect_recharge_time = gameObject.harvest.CollectChargeTime();

    record.dead_time = gameObject.life.SurvivalTime();
    record.delete_time = TimerMgr::GetSeconds() + record.dead_time;
    if (gameObject.Id() == MapObject::OBJECT_ID_EXCHANGE_ITEM) record.delete_time = gameObject.deleteTimeStamp;
    record.taskID = gameObject.exchangeActivityItemID;

    if (gameObject.ObjectType() == MapObject::Foundation_ObjectType) {
        const BuildShopData* built = gameObject.foundation.FoundationData();
        record.shop_id = built ? built->id : 0;
        record.foundation_progress = int32_t(gameObject.foundation.GetBuildProgress() * Foundation::savedSteps);
    }
    if (gameObject.ObjectType() == MapObject::SleepBuilding_ObjectType) {
        record.sleep_TimeStamp = gameObject.sleepBuilding.SleepTimeMillisecond();
        record.sleeper_List = gameObject.sleepBuilding.SleeperIds();
    }
    const auto* ball = gameObject.IsGroundObject() ? nullptr : gameObject.node->Get<TrophyBall>();
    if (ball) record.object_list = ball->TrophyBallData().object_list;
    if (int32_t carried = gameObject.harvester.CollectArticleMapObject()) record.object_list = {{.id = carried}};
    if (gameObject.specialBallContent) record.shop_id = gameObject.specialBallContent;
    return record;
}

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
    record.delete_time = int64_t(data.delete_time());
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

MonsterIDData DataConvert::GetMonsterIDData(const MapObject& gameObject)
{
    return {gameObject.Id(), gameObject.monsterOnlyId};
}

MonsterIDData DataConvert::GetMonsterIDData(const Monster_identity_data& serverData)
{
    return {int32_t(serverData.monster_id()), int32_t(serverData.only_id())};
}

// ---- loot balls of the server

int32_t DataConvert::CalculateTrophyBallID(const Map_object_data& serverData)
{
    std::vector<int32_t> ids;
    for (const Map_object_data& content : serverData.include_objects()) ids.push_back(int32_t(content.id()));
    return TrophyBallMgr::GetTrophyBallID(ids);
}

std::vector<ShowObjectData> DataConvert::GetShowDataFromTrophyBall(const Map_object_data& serverData)
{
    engine::Dict<int32_t, int32_t> counts;
    for (const Map_object_data& content : serverData.include_objects()) counts[int32_t(content.id())]++;
    std::vector<ShowObjectData> rows;
    for (const auto& [id, count] : counts) rows.push_back({.id = id, .count = count});
    return rows;
}

// ---- what was bought

Shop_act_data DataConvert::GetBoughtObjectData(const MapObject& bought, Point cell, bool isFloating)
{
    Shop_act_data data;
    if (bought.IsMonster()) {
        *data.mutable_monster() = GetServerMonsterData(bought);
        return data;
    }
    *data.mutable_entity() = GetMapObjectData(bought);
    if (isFloating)
        data.set_floating_flag(true);
    else
        *data.mutable_coord() = GetCoord(cell);
    return data;
}
