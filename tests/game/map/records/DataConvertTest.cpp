#include "game/map/records/DataConvert.h"

#include <gtest/gtest.h>
#include <network.pb.h>

TEST(DataConvert, ObjectsComeBackFromTheServerAsTheyWere)
{
    MapObjectGameData ball{.id = 72901, .x = 3, .y = 4, .name = "球", .left_tap_count = -1};
    ball.status = 2;
    ball.signState = int32_t(0x80000001);
    ball.delete_time = 1700000000;
    ball.shop_id = 9;
    ball.object_list = {{.id = 5, .x = 3, .y = 4}, {.id = 72902, .x = 3, .y = 4}};
    ball.object_list[1].object_list = {{.id = 7, .x = 3, .y = 4}};
    auto data = DataConvert::GetMapObjectData(ball);
    EXPECT_EQ(DataConvert::ConverServeMapObjectData(data, 3, 4), ball);

    // Beyond 2038 the client's records keep the lower half.
    data.set_delete_time(4294967295);
    EXPECT_EQ(DataConvert::ConverServeMapObjectData(data, 3, 4).delete_time, -1);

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
