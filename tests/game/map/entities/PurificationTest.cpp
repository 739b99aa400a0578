#include <network.pb.h>

#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/features/chapters/LandKeeper.h"
#include "game/map/entities/MapObject.h"
#include "game/map/entities/Purification.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/MapPicture.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/MapRows.h"
#include "tests/AskServer.h"
#include "tests/game/map/SmallMap.h"

namespace {

constexpr int32_t smallOrb = 70101;

void SendOrb(Point from, int32_t points)
{
    MapMgr::CreatPurificationPowerLogic(from, MapMgr::GetWorldPosByPoint(from), smallOrb, points);
}

}  // namespace

TEST(Purification, AddsUpUntilTheLandIsCured)
{
    SmallMap game({"..d"});
    SendOrb({0, 0}, 4);
    EXPECT_TRUE(MapMgr::IsPurifying());
    ASSERT_TRUE(game.Visible("0/70101/Trailing")) << "the trail does not follow the orb on its curve";
    EXPECT_GT(game.driver->Find("0/70101/Trailing")->Position().y, 0.2f) << "the trail begins below the orb";
    game.Step(4);
    EXPECT_FALSE(MapMgr::IsPurifying());
    EXPECT_EQ(game.Cell(2, 0).CurPurificationValue(), 4);
    SendOrb({0, 0}, 6);
    game.Step(4);
    EXPECT_EQ(game.Land()[0], "...");
    EXPECT_EQ(game.Cell(2, 0).CurPurificationValue(), 0)
        << "the cured land kept its points, with which it would be cured too early next time";
}

TEST(Purification, SendsOnPointsThatACellDoesNotNeed)
{
    SmallMap game({".ddd"});
    SendOrb({0, 0}, 25);
    game.Step(12);
    EXPECT_EQ(std::ranges::count(game.Land()[0], 'd'), 1);
    int32_t left = 0;
    for (const MapGrid* cell : MapMgr::MapGrids()) {
        if (cell->Status() == MapGridState::UnlockButDead) left += cell->CurPurificationValue();
    }
    EXPECT_EQ(left, 5) << "the points left over were lost";
}

TEST(Purification, BecomesExperienceWithoutDeadLand)
{
    SmallMap game({".."});
    int32_t before = PlayerData::CurrentExp();
    SendOrb({0, 0}, 3);
    EXPECT_FALSE(MapMgr::IsPurifying());
    EXPECT_EQ(PlayerData::CurrentExp(), before + 3);
    SendOrb({0, 0}, 40);
    EXPECT_EQ(PlayerData::CurrentExp(), before + 43);
}

TEST(Purification, GivesTheExperienceOfAStatuesOrbWhileThePlayersOwnFlies)
{
    SmallMap game({"..d"});
    int32_t before = PlayerData::CurrentExp();
    MapMgr::CreatPurificationPowerLogic({0, 0}, MapMgr::GetWorldPosByPoint({0, 0}), smallOrb, 5,
                                        PurificationPowerSourceType::Automatic);
    SendOrb({0, 0}, 3);
    game.Cell(2, 0).SetStatus(MapGridState::UnlockAndCured);
    MapMgr::LetAllArrive();
    EXPECT_EQ(PlayerData::CurrentExp(), before + 8);
}

// Land from a newer version of the game: dead land of an unknown level, or dead land where this version has sea.
TEST(Purification, FliesToNoLandOfANewerVersion)
{
    for (bool hasGround : {false, true}) {
        SmallMap game({"..d"});
        MapGridGameData& strange = game.snapshot.map.playerDataList[2];
        (hasGround ? strange.purificationLevel : strange.hasVegetation) = hasGround ? 99 : 0;
        game.Build();
        int32_t before = PlayerData::CurrentExp();
        SendOrb({0, 0}, 3);
        MapMgr::LetAllArrive();
        EXPECT_EQ(PlayerData::CurrentExp(), before + 3) << hasGround;
        EXPECT_EQ(MapPicture::Now(game.snapshot).map.playerDataList[2].purificationLevel, strange.purificationLevel);
    }
}

// Some changes are reported when an orb lands, the others once all orbs have landed.
TEST(Purification, TheServerStoresTheSameProgressOfEachCell)
{
    SmallMap game({"d..d"});
    game.Row<DeadLandData>(1).pureNeed1 = 1000;
    Point from(1, 0);
    for (int i = 0; i < 10; i++) {
        SendOrb(from, 4);
        MapMgr::CreatPurificationPowerLogic(from, MapMgr::GetWorldPosByPoint(from), smallOrb, 3,
                                            PurificationPowerSourceType::Automatic);
        SendOrb(from, 2);
        MapMgr::LetAllArrive();
        game.Step(0.1);
        const auto saved = GameAtTheServer(game.server);
        for (const auto& there : saved.game_data().camp_data().grid()) {
            int32_t x = int32_t(there.coord().x());
            if (there.coord().y() || (x != 0 && x != 3)) continue;
            ASSERT_EQ(int32_t(there.cure_count()), game.Cell(x, 0).CurPurificationValue());
        }
    }
}

// Cured while the map is built, the cell would stay dead at the server and be cured anew at each login.
TEST(Purification, NeedsOneMoreOrbWhereAnUpdateHasLoweredTheNeed)
{
    SmallMap game({"..d"});
    const int32_t needed = game.Cell(2, 0).deadLandData->pureNeed1, exp = PlayerData::CurrentExp();
    game.snapshot.purification.purificationList = {{2, 0, needed * 3}};
    game.Build();
    EXPECT_EQ(game.Land()[0], "..d");
    SendOrb({0, 0}, 1);
    MapMgr::LetAllArrive();
    game.Step(0.1);
    EXPECT_EQ(game.Land()[0], "...");
    EXPECT_GT(PlayerData::CurrentExp(), exp);
    const auto saved = GameAtTheServer(game.server);
    const auto& cells = saved.game_data().camp_data().grid();
    auto there =
        std::ranges::find_if(cells, [](const auto& cell) { return cell.coord().x() == 2 && cell.coord().y() == 0; });
    ASSERT_NE(there, cells.end());
    EXPECT_EQ(there->state(), GameProto::GRID_STATE_UNLOCK_AND_CURED);
}

TEST(Purification, TheServerForgetsTheProgressOfLandThatAMergeCures)
{
    SmallMap game({".d"});
    SendOrb({0, 0}, 3);
    SendOrb({0, 0}, 3);
    while (!game.Cell(1, 0).CurPurificationValue()) game.Step(0.1);
    game.Cell(1, 0).SetStatus(MapGridState::UnlockAndCured);
    MapMgr::LetAllArrive();
    game.Step(0.1);
    const auto saved = GameAtTheServer(game.server);
    for (const auto& cell : saved.game_data().camp_data().grid()) EXPECT_EQ(cell.cure_count(), 0u);
}

TEST(Purification, EndsWithItsMap)
{
    SmallMap game({".d"});
    SendOrb({0, 0}, 4);
    game.Step(0.2);
    MapMgr::ClearMap();
    EXPECT_FALSE(MapMgr::IsPurifying());
    game.Build();
    game.Step(4);
    EXPECT_EQ(game.Cell(1, 0).CurPurificationValue(), 0);
}

TEST(Purification, HitsEvilMonstersAndSendsOnTheRest)
{
    constexpr int32_t ghost = 61101;
    SmallMap game({"...d", "....", "....", "...."});
    GlobalVariable::SetGameState(GameState::LevelModel);
    game.Row<DeadLandData>(1).ignorePure = false;
    game.Row<DestructEventData>(ghost) = {.id = ghost, .hp = 30, .outputCount = {2, 2}};
    game.Row<DestructEventData>(ghost).outputItems.defaultLoot = {1, 20101, 0};
    game.Row<EnemyData>(ghost).polluteTime = 100;  // too long for the ghost to spoil land in this test
    MapObject& enemy = *MapMgr::AddMapObjectOnPosition(Point(2, 0), ghost);
    game.Cell(3, 3).SetStatus(MapGridState::UnlockAndCured);  // so that the orb can only fly to the ghost

    SendOrb({0, 0}, 20);
    game.Step(5);
    EXPECT_EQ(enemy.body.CurrentHP(), 10);
    SendOrb({0, 0}, 12);
    SendOrb({0, 0}, 5);  // arrives when the enemy is beaten, or does a part of the damage
    game.Step(8);
    EXPECT_TRUE(MapMgr::ZombieList().empty());
    EXPECT_FALSE(MapMgr::IsPurifying());
    EXPECT_EQ(MapMgr::GetMapObjectEntityCountByID(20101), 2) << "the ghost did not leave its two objects";
}

TEST(Purification, EndsWhenNothingIsLeftToHitOrCure)
{
    constexpr int32_t ghost = 61101;
    SmallMap game({"..."});
    game.Row<DestructEventData>(ghost) = {.id = ghost, .hp = 10};
    MapMgr::AddMapObjectOnPosition(Point(2, 0), ghost);
    SendOrb({0, 0}, 30);
    ASSERT_TRUE(MapMgr::IsPurifying());
    MapMgr::LetAllArrive();  // the ghost takes 10 of the 30 points, and there is no dead land for the rest
    EXPECT_FALSE(MapMgr::IsPurifying());
}

TEST(Purification, PurifiersWaitForTheirLandAndThenCureTheCellsBesideIt)
{
    constexpr int32_t purifier = MapObject::OBJECT_ID_PURIFIER;
    SmallMap game({"ddddd", "dp.pd", "ddddd"}, {{'p', purifier}});
    for (auto& cell : game.snapshot.map.playerDataList) cell.purificationLevel = cell.x != 2 || cell.y != 1;
    game.Build();
    game.Step(70);
    ASSERT_TRUE(game.At(1, 1));
    EXPECT_TRUE(game.At(1, 1)->purifier.IsWaiting());

    game.Cell(1, 1).SetStatus(MapGridState::UnlockAndCured);
    EXPECT_TRUE(game.At(1, 1)->purifier.PurifierIsStart());
    EXPECT_TRUE(game.At(3, 1)->purifier.IsWaiting()) << "the second purifier started although its land is dead";
    game.At(1, 1)->tap.ClickOutPut();
    game.Step(1);
    EXPECT_EQ(game.Land()[1], "...pd") << "a tap did not set off the purifier at once";
    EXPECT_EQ(game.Land()[0], "d.ddd");

    game.Cell(3, 1).SetStatus(MapGridState::UnlockAndCured);
    game.Step(61);
    EXPECT_EQ(game.Land()[1], ".....");
}

TEST(Purification, PurifiersOnLivingLandGoOffBeforeAChapterIsSaved)
{
    SmallMap game({"dpdd"}, {{'p', MapObject::OBJECT_ID_PURIFIER}});
    LandKeeper::Settle();
    EXPECT_EQ(game.Land()[0], "dpdd") << "the purifier went off on the island";
    GlobalVariable::SetGameState(GameState::LevelModel);
    LandKeeper::Settle();
    EXPECT_EQ(game.Land()[0], "...d");
}
