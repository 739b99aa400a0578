#include "game/map/records/DataConvert.h"

#include <network.pb.h>

#include "game/core/TimerMgr.h"
#include "game/map/entities/MapObject.h"
#include "game/tables/MapObjectRows.h"
#include "tests/AskServer.h"
#include "tests/game/map/SmallMap.h"

TEST(DataConvert, ObjectsComeBackFromTheServerAsTheyWere)
{
    MapObjectGameData ball{.id = 72901, .x = 3, .y = 4, .name = "球", .left_tap_count = -1};
    ball.status = 2;
    ball.signState = int32_t(0x80000001);
    ball.delete_time = 2500000000;
    ball.shop_id = 9;
    ball.object_list = {{.id = 5, .x = 3, .y = 4}, {.id = 72902, .x = 3, .y = 4}};
    ball.object_list[1].object_list = {{.id = 7, .x = 3, .y = 4}};
    auto data = DataConvert::GetMapObjectData(ball);
    EXPECT_EQ(DataConvert::ConverServeMapObjectData(data, 3, 4), ball);

    auto& house = *data.mutable_building_data();
    house.set_timestamp(1700000000000);
    house.add_monster_list()->set_monster_id(50302);
    house.mutable_monster_list(0)->set_only_id(8);
    MapObjectGameData sleeping = DataConvert::ConverServeMapObjectData(data, 0, 0);
    EXPECT_EQ(sleeping.sleep_TimeStamp, 1700000000000);
    EXPECT_EQ(sleeping.sleeper_List, (std::vector<MonsterIDData>{{50302, 8}}));

    ball.object_list[0].remain_amount = -1;
    EXPECT_THROW(DataConvert::GetMapObjectData(ball), std::out_of_range);
}

TEST(DataConvert, MonstersBringWhatTheyCarry)
{
    GameProto::Monster_data monster;
    monster.mutable_identity()->set_only_id(8);
    monster.set_name("小龙");
    monster.set_ap(3);
    MapObjectGameData record = DataConvert::ConverServerMapObjectData(monster, 50302);
    EXPECT_EQ(record, (MapObjectGameData{.id = 50302, .only_id = 8, .name = "小龙", .actionPoints = 3}));
    monster.set_mount_id(10101);
    EXPECT_EQ(DataConvert::ConverServerMapObjectData(monster, 50302).object_list.at(0),
              (MapObjectGameData{.id = 10101}));
}

TEST(DataConvert, TakesLivingObjectsFromTheMap)
{
    constexpr int32_t house = 30101;
    SmallMap game({"...", ".h."}, {{'h', house}});
    game.Row<MapObjectData>(house).objectType = MapObject::SleepBuilding_ObjectType;
    MapObject& building = *game.At(1, 0);
    building.remain_amount = 5;

    MapObjectGameData record = DataConvert::GetMapObjectGameData(building);
    EXPECT_EQ(record.id, house);
    EXPECT_EQ(record.x, 1);
    EXPECT_EQ(record.remain_amount, 5);
    EXPECT_EQ(record.delete_time, TimerMgr::GetSeconds());

    auto info = DataConvert::GetAddObjData(building);
    EXPECT_EQ(info.coord().x(), 1u);
    EXPECT_TRUE(info.object().has_building_data());
    EXPECT_EQ(DataConvert::ConverServeMapObjectData(info.object(), 1, 0).remain_amount, 5);
    EXPECT_FALSE(DataConvert::GetMonsterIdentityData(building));
    EXPECT_THROW(DataConvert::GetCoord({-1, 0}), std::out_of_range);
}

TEST(DataConvert, ReportsWhatMonstersDo)
{
    constexpr int32_t dragon = 50102, bush = 20101;
    SmallMap game({"b.."}, {{'b', bush}});
    auto monstersAtServer = [&] {
        game.Step(0.1);
        const auto saved = GameAtTheServer(game.server);
        std::vector<GameProto::Monster_data> all;
        for (const auto& kind : saved.game_data().monster_list()) {
            if (kind.monster_id() == dragon) all.insert(all.end(), kind.list().begin(), kind.list().end());
        }
        return all;
    };
    MapMgr::OutPutOneMapObject({}, *TableDataMgr::GetSingleMapObjectData(dragon));
    ASSERT_EQ(monstersAtServer().size(), 1u) << "the server did not hear of the new dragon";

    const MapObject& monster = *MapMgr::GetMapObjectEntityByID(dragon);
    DataConvert::MonsterCollectOver(monster, nullptr, {0, 0}, 10101);
    EXPECT_EQ(monstersAtServer()[0].mount_id(), 10101u);
    EXPECT_EQ(int32_t(monstersAtServer()[0].ap()), monster.worker.CurrentAP() - 1);
    DataConvert::MonsterLayDown(monster, game.At(0, 0), nullptr);
    EXPECT_EQ(monstersAtServer()[0].mount_id(), 0u);
    DataConvert::DelMonsterToServer(monster);
    EXPECT_TRUE(monstersAtServer().empty());
}
