#include <network.pb.h>

#include <set>

#include "engine/scene/Scene.h"
#include "game/boot/LoadGameDataMgr.h"
#include "game/core/GlobalVariable.h"
#include "game/map/entities/MapObject.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/loot/TrophyBallMgr.h"
#include "game/map/MapMgr.h"
#include "game/map/records/DataConvert.h"
#include "game/tables/MapObjectRows.h"
#include "tests/AskServer.h"
#include "tests/TestGame.h"

using engine::Format;

namespace {

using Cells = google::protobuf::RepeatedPtrField<GameProto::Grid_data>;

// The whole first island with its scene, some dragons and a loot ball.
struct Island : TestGame {
    Island()
    {
        LoadGameDataMgr::InitFromGameServer();
        Step(0.1);
        MapMgr::OpenBaseCamp();
        Wait();
        for (const char* name : {"Ember", "Moss"}) {
            MapObject* dragon = MapMgr::CreateMapObject(50102);
            dragon->monsterName = name;
            DataConvert::AddMonsterToServer(*dragon);
        }
        TrophyBallMgr::AddTrophyBall(engine::Vec3(3, 3), {20101, 20102});
        Step(1);
    }
    void Wait()
    {
        while (MapMgr::IsMapInitialzeLoading()) Step(1 / 30.0);
    }

    // All objects with their places and states.
    static std::multiset<std::string> Things()
    {
        std::multiset<std::string> all;
        for (const auto* lists : {&MapMgr::EntityMapObjectDic(), &MapMgr::NoSaveEntityMapObjectDic()}) {
            for (const auto& [id, objects] : *lists) {
                for (const MapObject* one : objects) {
                    std::string place = one->staticMapGridList.empty() ? one->monsterName : one->StaticPos().ToString();
                    MapObjectGameData record = DataConvert::GetMapObjectGameData(*one);
                    all.insert(Format("{0} {1} {2} {3} {4} {5}", id, place, record.only_id, record.left_tap_count,
                                      record.left_collect_count, record.object_list.size()));
                }
            }
        }
        return all;
    }
    static std::vector<MapGridState> States()
    {
        std::vector<MapGridState> all;
        for (const MapGrid* cell : MapMgr::MapGrids()) all.push_back(cell->Status());
        return all;
    }
    // The number of all map objects, including those in the pools. Land is not counted, because its nodes are made anew
    // each time.
    static auto Objects()
    {
        return std::ranges::count_if(engine::Scene::Root()->GetAllWithin<MapObject>(), &MapObject::HasRow);
    }

    // The cells as the server has stored them and shows them to raiders.
    Cells AtServer()
    {
        Step(0.1);
        return GameAtTheServer(server).game_data().camp_data().grid();
    }
};

std::string Text(const Cells& cells)
{
    std::string all;
    for (const auto& cell : cells) all += cell.SerializeAsString();
    return all;
}

void ExpectNothingLeft()
{
    for (const auto* lists : {&MapMgr::EntityMapObjectDic(), &MapMgr::NoSaveEntityMapObjectDic()}) {
        for (const auto& [id, objects] : *lists) EXPECT_TRUE(objects.empty()) << id;
    }
    for (const MapMgr::ObjectList* role :
         {&MapMgr::ActiveMonsterList(), &MapMgr::SleepMonsterList(), &MapMgr::ZombieList(),
          &MapMgr::MonsterHaverstList(), &MapMgr::FoundationList(), &MapMgr::SleepBuildingList(),
          &MapMgr::MonsterAttackList(), &MapMgr::EnemyAttackList(), &MapMgr::ExchangeActivityItemList()}) {
        EXPECT_TRUE(role->empty());
    }
    EXPECT_TRUE(MapMgr::AllBaseCampMonsterDic().Empty());
    EXPECT_TRUE(MapMgr::AllTrophyBallList().empty());
    EXPECT_TRUE(MapMgr::MapGrids().empty());
    EXPECT_EQ(MapMgr::BiologicalPower(), 0);
    for (const MapObject* object : engine::Scene::Root()->GetAllWithin<MapObject>()) {
        EXPECT_FALSE(object->node->IsActiveInTree()) << object->node->Name();
    }
}

}  // namespace

TEST(MapTeardown, RemovesEverythingAndTheSameIslandComesBack)
{
    Island game;
    auto things = Island::Things();
    auto states = Island::States();
    auto objects = Island::Objects();
    for (int round = 0; round < 3; round++) {
        SCOPED_TRACE(round);
        MapMgr::BaseCampLocaCacheChange();
        MapMgr::ClearMap();
        MapMgr::ClearMap();  // a second call must do no harm
        ExpectNothingLeft();
        game.Step(0.1);
        EXPECT_EQ(Island::Objects(), objects) << "the pools lost objects or got additional ones";
        MapMgr::OpenBaseCamp();
        game.Wait();
        EXPECT_EQ(Island::Things(), things);
        EXPECT_EQ(Island::States(), states);
    }
}

TEST(MapTeardown, EndsABuildThatIsUnderWay)
{
    Island game;
    MapMgr::OpenBaseCamp();
    EXPECT_TRUE(MapMgr::IsMapInitialzeLoading());
    MapMgr::ClearMap();
    EXPECT_FALSE(MapMgr::IsMapInitialzeLoading());
    game.Step(1);
    ExpectNothingLeft();
}

TEST(RaidMap, ShowsTheOtherIslandAndThenThePlayersOwnUnchanged)
{
    Island game;
    auto things = Island::Things();
    auto states = Island::States();
    Cells theirs = game.AtServer();
    std::string before = Text(theirs);

    int progress = 0;
    MapMgr::Event_LoadingMapContent().Add([&](int32_t, int32_t) { progress++; });
    for (bool isHidden : {true, false}) {
        progress = 0;
        MapMgr::LoadPlunderData(theirs, isHidden);
        EXPECT_EQ(MapMgr::IsMapInitialzeLoading(), isHidden)
            << "the build took several frames without a loading screen, or only one with it";
        game.Wait();
        EXPECT_EQ(progress > 0, isHidden);
        EXPECT_EQ(GlobalVariable::GameState(), GameState::PlunderMode);
        EXPECT_TRUE(MapMgr::ActiveMonsterList().empty());
        for (const auto& cell : theirs) {
            if (cell.seallock_id()) continue;
            Point point(int32_t(cell.coord().x()), int32_t(cell.coord().y()));
            const MapObject* object = MapMgr::GetMapGridData(point)->entity.Get();
            bool isAnchor = object && object->StaticPos() == point;
            EXPECT_EQ(isAnchor ? object->Id() : 0, int32_t(cell.entity().id())) << point.ToString();
        }
    }

    // What happens during a raid must not change the player's own island.
    while (!MapMgr::MonsterHaverstList().empty()) MapMgr::RemoveMapObjectEntity(*MapMgr::MonsterHaverstList().front());
    MapMgr::SealOneLand({7, 2});
    game.Step(2);
    MapMgr::ClearMap();
    ExpectNothingLeft();
    EXPECT_EQ(Text(game.AtServer()), before);
    MapMgr::OpenBaseCamp();
    game.Wait();
    EXPECT_EQ(Island::Things(), things);
    EXPECT_EQ(Island::States(), states);
}

TEST(RaidMap, ShowsDeadLandUnderObjectsThatMayNotBeTaken)
{
    TestGame game;
    constexpr int32_t open = 20101, closed = 20102, house = 30101;
    game.Row<MapObjectData>(open).canScramble = true;
    game.Row<MapObjectData>(closed).canScramble = false;
    game.Row<MapObjectData>(house).canScramble = false;
    game.Row<MapObjectData>(house).objectType = MapObject::SleepBuilding_ObjectType;
    using enum MapGridState;
    struct {
        int32_t object, terrain, deadLevel, lock;
        int32_t stands;
        MapGridState state;
    } cases[] = {
        {open, 1, 0, 0, open, UnlockAndCured},
        {closed, 1, 0, 0, closed, UnlockButDead},
        {house, 1, 0, 0, house, UnlockAndCured},
        {open, 1, 1, 0, open, UnlockButDead},
        {open, 1, 0, 501, 0, Locked},
        {open, 0, 0, 0, 0, UnlockAndCured},
    };
    Cells grid;
    int32_t x = 3;
    for (const auto& c : cases) {
        auto& cell = *grid.Add();
        cell.mutable_coord()->set_x(uint32_t(x++));
        cell.mutable_coord()->set_y(2);
        if (c.terrain) cell.mutable_terrain()->set_id(uint32_t(c.terrain));
        cell.mutable_entity()->set_id(uint32_t(c.object));
        cell.set_dead_level(uint32_t(c.deadLevel));
        cell.set_seallock_id(uint32_t(c.lock));
    }
    grid.Add()->mutable_coord()->set_x(900);  // off the map
    MapMgr::LoadPlunderData(grid, false);
    x = 3;
    for (const auto& c : cases) {
        const MapGrid& cell = *MapMgr::GetMapGridData(x++, 2);
        EXPECT_EQ(cell.entity ? cell.entity->Id() : 0, c.stands) << x - 4;
        EXPECT_EQ(cell.Status(), c.state) << x - 4;
        EXPECT_EQ(bool(cell.sealLock), c.lock > 0) << x - 4;
    }
}
