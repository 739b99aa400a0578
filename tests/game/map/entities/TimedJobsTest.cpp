#include "game/boot/FullSave.h"
#include "game/boot/LoadGameDataMgr.h"
#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/core/TimerMgr.h"
#include "game/map/entities/MapObject.h"
#include "game/map/entities/MapObjectTimerControl.h"
#include "game/map/input/CameraGestureMgr.h"
#include "game/map/records/DataConvert.h"
#include "game/map/saves/SaveInTime.h"
#include "game/storage/LocalCache.h"
#include "game/tables/MapObjectRows.h"
#include "tests/game/map/SmallMap.h"

namespace {

constexpr int32_t nest = 71801, heap = 74301, hive = 74201, acorn = 74101;

size_t EggsIn(const MapObject& object)
{
    const auto& eggs = object.EntityNode()->Find("EggGroup")->Children();
    return size_t(std::ranges::count_if(eggs, [](const engine::Node* egg) { return egg->IsActive(); }));
}

}  // namespace

TEST(TimedJobs, NestsAndHeapsShowWhatIsLeftInThem)
{
    SmallMap game({"....", ".n.h", "...."}, {{'n', nest}, {'h', heap}});
    game.Row<TapEventData>(heap).clickTimes = {4, 4};
    game.Build();
    for (size_t left : {3, 2, 1}) {
        EXPECT_EQ(EggsIn(*game.At(1, 1)), left);
        game.At(1, 1)->tap.ClickOutPut();
        game.Step(0.5);
    }
    EXPECT_EQ(EggsIn(*game.At(1, 1)), 0u);
    EXPECT_FALSE(game.Visible("71801/ClickableVFX"));
    EXPECT_EQ(MapMgr::GetMapObjectEntityCountByID(50101), 3);

    auto width = [&] { return game.At(3, 1)->EntityNode()->Get<engine::SpriteView>()->LocalBounds().width; };
    float whole = width();
    game.At(3, 1)->tap.ClickOutPut();
    EXPECT_FLOAT_EQ(width(), whole * 0.75f);

    GlobalVariable::SetGameState(GameState::PlunderMode);
    game.Build();
    EXPECT_EQ(EggsIn(*game.At(1, 1)), 3u) << "another player's nest looks empty";
}

TEST(TimedJobs, TapsFillUpWhileThePlayerIsInAChapter)
{
    SmallMap game({"...", ".n.", "..."}, {{'n', nest}});
    MapObjectTimerControl::LoadTimerValue();
    GlobalVariable::SetGameState(GameState::MainSceneMode);
    game.Build();
    game.At(1, 1)->tap.ClickOutPut();
    game.snapshot.objects.entityList = {DataConvert::GetMapObjectGameData(*game.At(1, 1))};
    struct {
        int away, left;
    } cases[] = {{600, 1200}, {1799, 1}, {5000, 1}, {0, 1800}};
    for (auto [away, left] : cases) {
        GlobalVariable::SetGameState(GameState::LevelModel);
        game.driver->Step(away, 1);
        GlobalVariable::SetGameState(GameState::MainSceneMode);
        game.Build();
        EXPECT_NEAR(game.At(1, 1)->tap.ClickOutPutCooldownCurrentTime(), left, 1) << away;
    }
}

TEST(TimedJobs, ExchangeStallsDisappearWhenTheirTimeIsOver)
{
    SmallMap game({"e.e"}, {{'e', MapObject::OBJECT_ID_EXCHANGE_ITEM}});
    int64_t now = TimerMgr::GetSeconds();
    for (int32_t x : {0, 2}) {
        MapObjectGameData record = DataConvert::GetMapObjectGameData(*game.At(x, 0));
        record.delete_time = x == 0 ? now - 50 : now + 100;
        game.At(x, 0)->InitializeGameData(record, false);
    }
    game.Step(0.1);
    EXPECT_EQ(game.Land(), (std::vector<std::string>{"..e"}));
    game.Step(98);
    EXPECT_EQ(game.Land(), (std::vector<std::string>{"..e"}));
    game.Step(3);
    EXPECT_EQ(game.Land(), (std::vector<std::string>{"..."}));
}

// Uses the whole first island, restored from the server and from the files on the player's disk.
TEST(TimedJobs, GoOnAfterARestart)
{
    TestGame game;
    auto comeHome = [&] {
        LocalCache::Init(PlayerData::UserID());
        SaveInTime::Init(PlayerData::UserID());
        LoadGameDataMgr::InitFromGameServer();
        game.Step(0.1);
        MapMgr::OpenBaseCamp();
        while (MapMgr::IsMapInitialzeLoading()) game.Step(0.1);
    };
    auto only = [](int32_t id) -> MapObject& {
        for (MapObject* one : *MapMgr::GetMapObjectEntityListByID(id)) {
            if (one->IsPurified()) return *one;
        }
        throw std::runtime_error("there is none");
    };
    comeHome();
    only(nest).tap.ClickOutPut();
    game.Step(20);
    MapObjectGameData before[] = {DataConvert::GetMapObjectGameData(only(nest)),
                                  DataConvert::GetMapObjectGameData(only(acorn)),
                                  DataConvert::GetMapObjectGameData(only(hive))};
    FullSave::SaveAllData();
    game.Restart();
    comeHome();
    MapObjectGameData after[] = {DataConvert::GetMapObjectGameData(only(nest)),
                                 DataConvert::GetMapObjectGameData(only(acorn)),
                                 DataConvert::GetMapObjectGameData(only(hive))};
    EXPECT_EQ(after[0].left_tap_count, 2);
    EXPECT_NEAR(after[0].tap_recharge_time, before[0].tap_recharge_time, 2);
    EXPECT_NEAR(after[1].dead_time, before[1].dead_time, 2);
    EXPECT_NEAR(after[2].spawn_recharge_time, before[2].spawn_recharge_time, 2);
    EXPECT_LT(only(hive).spawn.Progress(), 0.1f) << "the bar did not begin anew";
}

TEST(TimedJobs, BarsShowHowMuchTimeIsLeft)
{
    SmallMap game({"....", "h..a", "...."}, {{'h', hive}, {'a', acorn}});
    game.Row<SpawnEventData>(hive).interval = {40, 40};
    game.Row<MapObjectData>(acorn).liveTime = {60, 60};
    game.Build();
    CameraGestureMgr::Instance()->gameCamera->node->SetPosition(MapMgr::GetWorldPosByPointCenter({2, 1}));
    game.Step(20);
    EXPECT_NEAR(game.At(0, 1)->spawn.Progress(), 0.5f, 0.02f);
    EXPECT_TRUE(game.Visible("DerivativeProgressbar/apSlider"));
    EXPECT_EQ(game.Text("SurvivalSlider/remainTimeText"), "00:00:40");
    game.Cell(0, 1).SetStatus(MapGridState::UnlockButDead);
    game.Step(0.1);
    EXPECT_FALSE(game.Visible("DerivativeProgressbar/apSlider"));
}
