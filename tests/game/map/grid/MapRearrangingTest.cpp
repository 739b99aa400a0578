#include <google/protobuf/text_format.h>
#include <network.pb.h>

#include "game/boot/LoadGameDataMgr.h"
#include "game/map/entities/MapObject.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/loot/TrophyBallMgr.h"
#include "game/map/records/DataConvert.h"
#include "game/tables/MapObjectRows.h"
#include "tests/game/map/ServerCopy.h"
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
    EXPECT_EQ(standing, 2u);
    EXPECT_EQ(Floating(), std::vector<int32_t>{20103});
}

TEST(MapRearranging, ReplacesTheObjectsAtTheServerByThoseOfALog)
{
    TestGame game;
    auto load = [&game] {
        LoadGameDataMgr::InitFromGameServer();
        game.Step(0.1);
        MapMgr::OpenBaseCamp();
        while (MapMgr::IsMapInitialzeLoading()) game.Step(0.1);
        return ThingsOnTheIsland();
    };
    const auto before = load();
    GameProto::Update_object_event events[2];
    int count = 0;
    for (const MapGrid* cell : MapMgr::MapGrids()) {
        const MapObject* object = cell->Status() == MapGridState::UnlockAndCured ? cell->entity.Get() : nullptr;
        if (!object || !object->BasicData().canDrag) continue;
        *events[count++ % 2].add_add_object() = DataConvert::GetAddObjData(*object);
    }
    google::protobuf::TextFormat::Printer printer;
    std::string text, withoutBlanks;
    printer.PrintToString(events[0], &text);
    printer.SetSingleLineMode(true);
    printer.PrintToString(events[1], &withoutBlanks);
    std::erase(withoutBlanks, ' ');
    std::string log = "12817 " + text + withoutBlanks;
    for (const std::string& bad :
         {std::string(), std::string("type: OBJECT_ACT_TYPE_MOVE"), log.substr(0, log.size() - 3),
          std::string("add_object { coord { x: 90 } object { id: 20101 } }")}) {
        EXPECT_FALSE(MapMgr::RestorePlayerDataByServerUpdataMapobjectLog(bad));
        EXPECT_EQ(ThingsOnTheIsland(), before);
    }
    EXPECT_TRUE(MapMgr::RestorePlayerDataByServerUpdataMapobjectLog(log));
    EXPECT_LT(ThingsOnTheIsland().size(), before.size());
    EXPECT_EQ(load(), before);
}
