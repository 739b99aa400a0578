#include <google/protobuf/text_format.h>
#include <network.pb.h>

#include "game/map/entities/MapObject.h"
#include "game/map/loot/TrophyBallMgr.h"
#include "game/map/records/DataConvert.h"
#include "tests/game/map/SmallMap.h"

namespace {

const std::vector<SmallMap::Kind> kinds{{'a', 20101}, {'b', 20102}, {'c', 20103, 2}};

std::vector<int32_t> Floating()
{
    std::vector<int32_t> ids;
    for (const auto& ball : TrophyBallMgr::BaseCampTrophyBallList()) {
        for (const auto& inside : ball.object_list) ids.push_back(inside.id);
    }
    return ids;
}

}  // namespace

TEST(MapRearranging, PutsObjectsOfAKindTogether)
{
    SmallMap game({"b.a.b", "..d..", "a.b.a"}, kinds);
    MapMgr::SortOutAllGrid();
    EXPECT_EQ(game.Land(), (std::vector<std::string>{"bbb..", "aad..", "a...."}));
    EXPECT_TRUE(Floating().empty());
}

TEST(MapRearranging, PutsObjectsWithoutRoomIntoLootBalls)
{
    SmallMap game({"ca", ".b"}, kinds);
    ASSERT_TRUE(game.At(1, 1));
    MapMgr::SortOutAllGrid();
    size_t standing = 0;
    for (int32_t id : {20101, 20102, 20103}) standing += size_t(MapMgr::GetMapObjectEntityCountByID(id));
    EXPECT_EQ(standing + Floating().size(), 3u);
}

TEST(MapRearranging, ReplacesTheObjectsByThoseOfALog)
{
    SmallMap game({"a..", "bbd"}, kinds);
    game.At(0, 1)->remain_amount = 7;
    GameProto::Update_object_event first, second;
    *first.add_add_object() = DataConvert::GetAddObjData(*game.At(0, 0));
    *second.add_add_object() = DataConvert::GetAddObjData(*game.At(0, 1));
    second.mutable_add_object(0)->mutable_coord()->set_x(1);
    *second.add_add_object() = DataConvert::GetAddObjData(*game.At(1, 0));
    second.mutable_add_object(1)->mutable_coord()->set_x(2);  // dead land
    std::string log = "12817 " + first.Utf8DebugString() + second.ShortDebugString();

    auto before = game.Land();
    for (const std::string& bad :
         {std::string(), std::string("type: OBJECT_ACT_TYPE_MOVE"), log.substr(0, log.size() - 3),
          std::string("add_object { coord { x: 90 } object { id: 20101 } }")}) {
        EXPECT_FALSE(MapMgr::RestorePlayerDataByServerUpdataMapobjectLog(bad));
        EXPECT_EQ(game.Land(), before);
    }
    EXPECT_TRUE(MapMgr::RestorePlayerDataByServerUpdataMapobjectLog(log));
    EXPECT_EQ(game.Land(), (std::vector<std::string>{"...", "..d"}));
}
