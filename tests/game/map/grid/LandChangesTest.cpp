#include "engine/scene/HitBox.h"
#include "game/map/entities/MapObject.h"
#include "game/map/grid/MapGrid.h"
#include "game/tables/MapObjectRows.h"
#include "tests/game/map/SmallMap.h"

TEST(LandChanges, AllowHarvestsOnlyWhileAllCellsOfAnObjectAreCured)
{
    SmallMap game({"...", "..."}, {{'a', 10101, 2}});
    game.Row<MapObjectData>(10101).canHarvest = true;
    MapObject& object = *MapMgr::AddMapObjectOnGrid({0, 0}, 10101);
    EXPECT_EQ(MapMgr::MonsterHaverstList(), MapRegistry::ObjectList{&object});

    MapMgr::ChangeMapGridStatusToDead({1, 1}, 1);
    EXPECT_TRUE(MapMgr::MonsterHaverstList().empty())
        << "the object can be harvested although one of its cells is dead";
    MapMgr::ChangeMapGridStatusToDead({1, 0}, 1);
    game.Cell(1, 1).SetCurPurificationValue(10);
    EXPECT_TRUE(MapMgr::MonsterHaverstList().empty());
    game.Cell(1, 0).SetCurPurificationValue(10);
    EXPECT_EQ(MapMgr::MonsterHaverstList(), MapRegistry::ObjectList{&object});

    MapMgr::RemoveMapObjectEntity(object);
    EXPECT_TRUE(MapMgr::MonsterHaverstList().empty());
}

TEST(LandChanges, LetAnObjectWorkAgainOnceItIsMovedToCuredLand)
{
    SmallMap game({"a.."}, {{'a', 10101}});
    game.Row<MapObjectData>(10101).canHarvest = true;
    MapObject& object = *game.At(0, 0);
    MapMgr::ChangeMapGridStatusToDead({0, 0}, 1);
    MapMgr::SetMapObjectEntity({2, 0}, object);
    EXPECT_TRUE(object.node->GetWithin<engine::HitBox>()->IsOn()) << "the object cannot be touched";
    EXPECT_EQ(MapMgr::MonsterHaverstList(), MapRegistry::ObjectList{&object});
}

TEST(LandChanges, MakeRaidedLandDeadUnlessItIsLockedOrUnderAHouse)
{
    SmallMap game({"s...#"}, {{'s', 30101}});
    game.Row<MapObjectData>(30101).objectType = MapObject::SleepBuilding_ObjectType;
    MapMgr::PlunderSealLand({{0, 0}, {2, 0}, {4, 0}, {9, 9}});
    EXPECT_EQ(game.Land()[0], "s.d.#");
    EXPECT_FALSE(game.Cell(4, 0).deadLandData) << "the land will open dead";
}
