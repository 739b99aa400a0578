#include "engine/assets/Files.h"
#include "engine/scene/Scene.h"
#include "game/core/GlobalVariable.h"
#include "game/core/ResMgr.h"
#include "game/features/chapters/LandKeeper.h"
#include "game/map/entities/MapObject.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/input/CameraGestureMgr.h"
#include "game/map/MapPicture.h"
#include "game/map/saves/CellRows.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"
#include "tests/game/map/SmallMap.h"
#include "tests/TestLog.h"

TEST(MapBuild, MakesTheMapThatWasDescribed)
{
    std::vector<std::string> drawn{"~~~~~~", "~##dd~", "~#dda~", "~a..a~", "~~~~~~"};
    SmallMap game(drawn, {{'a', 10101}});
    EXPECT_EQ(game.Land(), drawn);
    MapMgr::ClearMap();
    EXPECT_EQ(MapMgr::GetMapObjectEntityByID(10101), nullptr);
    game.Build();
    EXPECT_EQ(game.Land(), drawn) << "the second map, made of pooled objects, is different";
}

TEST(MapBuild, NeverPutsTwoObjectsOnOneCell)
{
    constexpr int32_t rock = 10101, grown = 10102, unknown = 99999;
    SmallMap game({"r....", ".....", "g...."}, {{'r', rock}, {'g', grown}});
    game.Row<MapObjectData>(grown).area = {1, 3};  // as if an update of the game had made the object larger
    game.snapshot.map.playerDataList.back().entityId = unknown;
    std::ranges::reverse(game.snapshot.map.playerDataList);  // so that the rock is placed first
    game.Build();
    game.Step(1);
    EXPECT_EQ(MapMgr::GetMapObjectEntityCountByID(rock), 1);
    EXPECT_EQ(MapMgr::GetMapObjectEntityCountByID(grown), 1);
    EXPECT_EQ(game.At(0, 2)->Id(), rock);
    EXPECT_EQ(game.At(0, 0), nullptr) << "the larger object did not move to a free place";
    EXPECT_EQ(game.Cell(4, 2).Status(), MapGridState::UnlockAndCured) << "a withdrawn object occupies its cell";
}

TEST(MapBuild, KeepsObjectsOfNewerTablesWhileTheArchivesAreDamaged)
{
    constexpr int32_t newer = 99999;
    SmallMap game({".."});
    engine::Files::Write(engine::Files::Persistent("AssetBundle/manifest.json"), "{");
    ResMgr::ReInit();
    TableDataMgr::UnloadAllData();
    game.snapshot.map.playerDataList.back().entityId = newer;
    game.Build();
    EXPECT_EQ(game.Cell(1, 0).Status(), MapGridState::Locked);
    EXPECT_EQ(MapPicture::Now(game.snapshot).map.playerDataList.back().entityId, newer);
}

TEST(MapBuild, GivesTheNewPlayerTheWholeFirstIsland)
{
    TestGame game;
    engine::Scene::Load("Main");
    game.Step(0.1);
    MapMgr::LoadGameDataFromLocalCache();
    MapMgr::OpenBaseCamp();
    for (int frame = 0; frame < 30 && MapMgr::IsMapInitialzeLoading(); frame++) game.Step(1 / 30.0);
    ASSERT_FALSE(MapMgr::IsMapInitialzeLoading());

    const MapDataCache& map = MapMgr::Island().map;
    EXPECT_EQ(map.playerDataList.size(), 35u * 35u);
    for (const MapGridGameData& record : map.playerDataList) {
        const MapObject* object = MapMgr::GetMapGridData(record.x, record.y)->entity.Get();
        bool isAnchor = object && object->StaticPos() == Point(record.x, record.y);
        EXPECT_EQ(isAnchor ? object->Id() : 0, record.entityId) << record.x << "," << record.y;
    }
    EXPECT_GT(MapMgr::GetEmptyPlotCount(), 20);
}

TEST(MapBuild, GroundHasABorderWhereNoGroundFollows)
{
    SmallMap game({"..", ".~"});
    std::string shown;
    for (const char* side : {"0", "1", "2", "3"}) {
        const engine::Node* border =
            game.Cell(0, 0).Vegetation()->node->Find(std::string("groundEdge/borders_") + side);
        if (border->IsActive()) shown += side;
    }
    EXPECT_EQ(shown, "013") << "only the north has ground";
}

TEST(MapBuild, BridgesAreSeenButNothingFitsOnThem)
{
    SmallMap game({"...", "...", "..."});
    MapGridGameData& cell = game.snapshot.map.playerDataList[4];
    cell.hasTerrain = 2;
    cell.hasVegetation = 0;
    for (int build = 0; build < 2; build++) {
        game.Build();
        ASSERT_TRUE(game.At(1, 1));
        EXPECT_TRUE(game.At(1, 1)->node->IsActive());
        EXPECT_EQ(CellRows::StandingAt(game.Cell(1, 1)), nullptr) << "a bridge is saved like an object";
        EXPECT_EQ(game.Cell(1, 1).Status(), MapGridState::Locked);
        EXPECT_EQ(MapMgr::GetEmptyPlotCount(), 8);
    }
    game.Picture("bridge");
}

TEST(MapBuild, BeginsAgainWhenAnotherMapComesFirst)
{
    SmallMap game(std::vector<std::string>(11, "..........."));  // too many cells to build them in one frame
    game.snapshot.map.width = 60;
    game.snapshot.map.height = 60;
    MapMgr::LoadMapInitialzeData(game.snapshot);
    ASSERT_TRUE(MapMgr::IsMapInitialzeLoading());
    game.snapshot.map.width = game.snapshot.map.height = 2;
    game.Build();
    game.Step(0.1);
    EXPECT_EQ(game.Land(), (std::vector<std::string>{"..", ".."})) << "cells beyond the edge of the map were built";
}

TEST(MapBuild, EndsTheCamerasWayOverTheLastMap)
{
    SmallMap game(std::vector<std::string>(20, std::string(20, '.')));
    CameraGestureMgr& camera = *CameraGestureMgr::Instance();
    const engine::Vec3 start = camera.CameraPosition();
    camera.MoveCamera(start + engine::Vec3(5, 0), 1);
    game.Step(0.1);
    game.Build();
    game.Step(1);
    EXPECT_EQ(camera.CameraPosition(), start);
}

TEST(MapBuild, ComesBackAsItWasLeft)
{
    TestGame game;
    engine::Scene::Load("Main");
    game.Step(0.1);
    MapMgr::LoadGameDataFromLocalCache();
    auto open = [&] {
        MapMgr::OpenBaseCamp();
        while (MapMgr::IsMapInitialzeLoading()) game.Step(1 / 30.0);
    };
    open();
    Point from = MapMgr::GetMapObjectEntityByID(20101)->StaticPos(), to = MapMgr::GetEnptyPlotList().front();
    MapMgr::MoveMapObject(to, *MapMgr::GetMapGridData(from)->entity);
    MapObject* monster = MapMgr::CreateMapObject(50102);
    ASSERT_TRUE(monster && monster->IsMonster());
    monster->monsterName = "Ember";
    int32_t number = monster->monsterOnlyId, power = MapMgr::BiologicalPower();

    MapMgr::BaseCampLocaCacheChange();
    MapMgr::ClearMap();
    EXPECT_TRUE(MapMgr::AllBaseCampMonsterDic().Empty());
    EXPECT_EQ(MapMgr::BiologicalPower(), 0);
    open();
    EXPECT_EQ(MapMgr::GetMapGridData(to)->entity->Id(), 20101);
    EXPECT_FALSE(MapMgr::GetMapGridData(from)->entity);
    EXPECT_EQ(MapMgr::AllBaseCampMonsterDic().At(number)->monsterName, "Ember");
    EXPECT_EQ(MapMgr::BiologicalPower(), power);
    EXPECT_GT(MapMgr::MonsterOnlyStartId(), number);
}

TEST(MapBuild, ChaptersBeginPausedAndBringTheirEnemies)
{
    constexpr int32_t enemy = 61101, stone = 20401;
    SmallMap game({"a.", ".."}, {{'a', stone}});
    game.Row<MapObjectData>(stone).liveTime = {50, 50};
    game.snapshot.objects.entityList = {{.id = enemy, .only_id = 1}, {.id = enemy, .only_id = 2}};
    MapMgr::ClearMap();
    GlobalVariable::SetGameState(GameState::LevelModel);
    game.Build();
    ASSERT_EQ(MapMgr::ZombieList().size(), 2u);
    EXPECT_TRUE(MapMgr::ZombieList()[0]->isTimeStill);
    MapObject& timed = *MapMgr::AddMapObjectOnGrid({1, 1}, stone);
    MapMgr::AllEntityTimerPause();
    game.Step(20);
    EXPECT_EQ(timed.life.SurvivalTime(), 50);
    MapMgr::AllEntityTimerRecovery();
    game.Step(20);
    EXPECT_EQ(timed.life.SurvivalTime(), 30);
}

TEST(MapBuild, EnemiesOfAChapterRoamAndComeBackWhereTheyWere)
{
    constexpr int32_t enemy = 61101;
    SmallMap game({"~~~~~~", "~~~...", "~~~..."});
    MapMgr::ClearMap();
    GlobalVariable::SetGameState(GameState::LevelModel);
    for (MapGridGameData& cell : game.snapshot.map.playerDataList)
        cell.entityId = cell.x == 3 && cell.y < 2 ? enemy : 0;
    game.Build();
    EXPECT_EQ(game.Land()[2], "~~~...") << "enemies occupy cells";
    ASSERT_EQ(MapMgr::ZombieList().size(), 2u);
    MapObject &roaming = *MapMgr::ZombieList()[0], &dying = *MapMgr::ZombieList()[1];
    EXPECT_EQ(roaming.InstantPos(), Point(3, 0));
    roaming.node->SetPosition(MapMgr::GetWorldPosByPointCenter({5, 1}));
    dying.body.DeductionHP(dying.body.CurrentHP());
    ASSERT_EQ(dying.CurrentStatus(), StatusName::DeadAnimationStatus);
    game.snapshot = MapPicture::Now(game.snapshot);
    LandKeeper::Settle();
    EXPECT_EQ(MapMgr::ZombieList().size(), 1u) << "the dying enemy was not removed at once";

    MapMgr::ClearMap();
    game.Build();
    ASSERT_EQ(MapMgr::ZombieList().size(), 1u);
    EXPECT_EQ(MapMgr::ZombieList()[0]->InstantPos(), Point(5, 1));
}

TEST(MapBuild, DragonsWithoutAHouseBeginAtTheMapsCorner)
{
    SmallMap game({"~~~", "~~."});
    MapMgr::ClearMap();
    GlobalVariable::SetGameState(GameState::LevelModel);
    game.snapshot.objects.entityList = {{.id = 50102, .only_id = 1}};
    game.Build();
    EXPECT_EQ(MapMgr::ActiveMonsterList()[0]->node->WorldPosition(), engine::Vec3());
}

TEST(MapBuild, ABrokenRecordDoesNotStopTheBuild)
{
    SmallMap game({"a.a"}, {{'a', 10101}});
    // This object had a life time when it was saved, but its kind has none now. The game reports that to the server,
    // and fails because of the negative shop_id.
    constexpr auto lostJob = int32_t(MapObjectSignStateEnum::Survival);
    game.snapshot.objects.entityList = {{.id = 10101, .shop_id = -1, .signState = lostJob},
                                        {.id = 10101, .x = 2, .remain_amount = 7}};
    ExpectException("a saved object");
    game.Build();
    EXPECT_EQ(game.At(2, 0)->remain_amount, 7) << "the object after the broken record was not set up";
}

// Chapters and festivals store such a snapshot and build their map from it later.
TEST(MapBuild, ASnapshotOfAChapterBringsBackLandObjectsAndMonsters)
{
    constexpr int32_t enemy = 61101, dragon = 50102, bush = 20101;
    SmallMap game({"ad", ".."}, {{'a', bush}});
    game.snapshot.objects.entityList = {{.id = enemy, .only_id = 1}, {.id = enemy, .only_id = 2}};
    MapMgr::ClearMap();
    GlobalVariable::SetGameState(GameState::LevelModel);
    game.Build();
    MapMgr::CreateMapObject(dragon);
    MapMgr::CreateMapObject(dragon);
    MapMgr::MoveMapObject({1, 0}, *game.At(0, 1));
    game.Cell(1, 1).SetCurPurificationValue(1);
    MapSnapshot now = MapPicture::Now(game.snapshot);

    MapMgr::ClearMap();
    game.snapshot = now;
    game.Build();
    EXPECT_EQ(game.Land(), (std::vector<std::string>{".d", ".a"}));
    EXPECT_EQ(game.Cell(1, 1).CurPurificationValue(), 1);
    EXPECT_EQ(MapMgr::ZombieList().size(), 2u);
    EXPECT_EQ(MapMgr::EntityMapObjectDic().At(dragon).size(), 2u);
}
