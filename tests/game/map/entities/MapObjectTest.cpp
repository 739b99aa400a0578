#include "game/map/entities/MapObject.h"

#include <network.pb.h>

#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"
#include "game/core/Deeds.h"
#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/features/festivals/FestivalPortal.h"
#include "game/map/loot/TrophyBall.h"
#include "game/map/loot/TrophyBallMgr.h"
#include "game/map/records/DataConvert.h"
#include "game/map/records/ObjectReport.h"
#include "game/map/widgets/ClickToCollectTip.h"
#include "game/net/NetAPIDef.h"
#include "game/presentation/AnimMgr.h"
#include "game/tables/CommonRows.h"
#include "game/tables/MapObjectRows.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "tests/game/map/SmallMap.h"

namespace {

constexpr int32_t plain = 20101;

// An object that can be tapped and harvested, spawns others and ages, all in times that tests can wait for.
struct BusyMap : SmallMap {
    explicit BusyMap(std::vector<std::string> rows = {"...", ".b.", "..."}) : SmallMap(std::move(rows), {{'b', plain}})
    {
        auto& row = Row<MapObjectData>(plain);
        row.canClick = row.canHarvest = row.canSpawn = true;
        row.liveTime = {100, 100};
        auto& tap = Row<TapEventData>(plain);
        tap.clickTimes = {4, 4};
        tap.cooldown = 50;
        auto& harvest = Row<HarvestEventData>(plain);
        harvest.count = 3;
        harvest.cooldown = 20;
        auto& spawn = Row<SpawnEventData>(plain);
        spawn.outputItems.defaultLoot = {1, 20102, 0};
        spawn.count = {1, 1};
        spawn.cooldown = 2;
        spawn.interval = {30, 30};
        spawn.radius = 1;
        Build();
    }
    MapObject& Busy() { return *At(1, 1); }
};

}  // namespace

TEST(MapObject, SavedJobsGoOnWhereTheyStopped)
{
    BusyMap game;
    MapObjectGameData fresh = DataConvert::GetMapObjectGameData(game.Busy());
    EXPECT_EQ(fresh.left_tap_count, 4);
    EXPECT_EQ(fresh.left_collect_count, 3);
    EXPECT_EQ(fresh.left_spawn_count, 2);
    EXPECT_EQ(fresh.spawn_recharge_time, 30);
    EXPECT_EQ(fresh.signState, 31);

    MapObjectGameData used = fresh;
    used.left_tap_count = 1;
    used.tap_recharge_time = 9;
    used.left_collect_count = 1;
    used.collect_recharge_time = 5;
    used.left_spawn_count = 1;
    used.spawn_recharge_time = 12;
    used.dead_time = 60;
    game.Busy().InitializeGameData(used, false);
    MapObjectGameData again = DataConvert::GetMapObjectGameData(game.Busy());
    again.delete_time = used.delete_time;
    EXPECT_EQ(again, used);

    game.Step(6);  // one harvest has grown back, and the next one is on its way
    again = DataConvert::GetMapObjectGameData(game.Busy());
    EXPECT_EQ(again.left_collect_count, 2);
    EXPECT_EQ(again.collect_recharge_time, 19);
    game.Step(4);
    EXPECT_EQ(game.Busy().tap.ClickOutPutCurrentMount(), 4);
}

TEST(MapObject, ProducesALimitedNumberAndDisappearsWhenItsTimeIsUp)
{
    BusyMap game;
    game.Row<MapObjectData>(plain).deadOutput.defaultLoot = {1, 20103, 0};
    game.Step(31);
    EXPECT_EQ(MapMgr::GetMapObjectEntityCountByID(20102), 1);
    game.Step(60);
    EXPECT_EQ(MapMgr::GetMapObjectEntityCountByID(20102), 2);
    EXPECT_EQ(game.Busy().Id(), plain);
    game.Step(11);
    EXPECT_EQ(game.Busy().Id(), 20103);
}

TEST(MapObject, JobsPauseDuringADragAndOnDeadLand)
{
    BusyMap game;
    MapObject& busy = game.Busy();
    busy.SetDraged(true);
    game.Step(40);
    busy.MapObejctTimeout(true);
    busy.SetDraged(false);  // the pause from MapObejctTimeout goes on
    game.Step(40);
    EXPECT_EQ(busy.life.SurvivalTime(), 100);
    EXPECT_EQ(busy.spawn.DerivativeTimeLeft(), 30);
    busy.MapObejctTimeRecovery(true);
    game.Step(10);
    EXPECT_EQ(busy.life.SurvivalTime(), 90);

    game.Cell(1, 1).SetStatus(MapGridState::UnlockButDead);
    game.Step(30);
    EXPECT_EQ(busy.spawn.DerivativeCurrentMount(), 2);
    EXPECT_EQ(busy.life.SurvivalTime(), 60);  // its lifetime goes on even on dead land
    game.Cell(1, 1).SetStatus(MapGridState::UnlockAndCured);
    game.Step(31);
    EXPECT_EQ(busy.spawn.DerivativeCurrentMount(), 1);
}

TEST(MapObject, JobsFollowTheTablesWhenTheyChangedSinceTheSave)
{
    BusyMap game;
    MapObjectGameData record = DataConvert::GetMapObjectGameData(game.Busy());
    record.signState = int32_t(MapObjectSignStateEnum::None);  // as if the object had had no job when it was saved
    record.left_tap_count = 0;
    game.Busy().InitializeGameData(record, true);
    EXPECT_EQ(game.Busy().tap.ClickOutPutCurrentMount(), 4);

    game.Row<MapObjectData>(plain).canHarvest = false;
    game.Busy().InitializeGameData(DataConvert::GetMapObjectGameData(game.Busy()), true);
    EXPECT_FALSE(game.Busy().jobFlags.JudgeSignStateChange(MapObjectSignStateEnum::Collect));
}

TEST(MapObject, ANewJobIsReportedWithTheStateOfTheOthers)
{
    BusyMap game;
    MapObjectGameData record = DataConvert::GetMapObjectGameData(game.Busy());
    record.left_spawn_count = 1;
    record.signState &= ~int32_t(MapObjectSignStateEnum::Click);
    game.snapshot.objects.entityList = {record};
    GameProto::Update_object_event report;
    game.server.Heard = [&](const MsgData& heard) {
        if (heard.cmd == NetAPIDef::eCTS_GAMESER_UPDATE_OBJECT) report.ParseFromString(*heard.data);
    };
    game.Build();
    game.Step(0.1);
    ASSERT_EQ(report.add_object_size(), 1);
    EXPECT_EQ(report.add_object(0).object().left_spawn_count(), 1);
}

// The server must know the object before it hears that the object has another job.
TEST(MapObject, ANewJobOfAnObjectInALootBallIsReportedAfterTheOpening)
{
    BusyMap game;
    MapObjectGameData old = DataConvert::GetMapObjectGameData(game.Busy()), same = old;
    old.signState &= ~int32_t(MapObjectSignStateEnum::Click);
    for (const auto& [inside, reports] : {std::pair(same, 0), {old, 1}}) {
        MapObject* ball =
            TrophyBallMgr::AddTrophyBallEntity({}, {.id = TrophyBallMgr::trophyBallID[0], .object_list = {inside}});
        ObjectReport floating;
        floating.AddFloating(ball);
        floating.Send(GameProto::OBJECT_ACT_TYPE_ADD);
        game.Step(0.1);
        bool isOpened = false;
        std::vector<GameProto::Update_object_event> heardAfterwards;
        game.server.Heard = [&](const MsgData& heard) {
            if (heard.cmd == NetAPIDef::eCTS_GAMESER_UPDATE_FLOATING) isOpened = true;
            if (heard.cmd != NetAPIDef::eCTS_GAMESER_UPDATE_OBJECT) return;
            EXPECT_TRUE(isOpened);
            heardAfterwards.emplace_back().ParseFromString(*heard.data);
        };
        ball->node->Get<TrophyBall>()->OnTrophyBallClick();
        game.Step(0.1);
        game.server.Heard = {};
        EXPECT_TRUE(isOpened);
        ASSERT_EQ(heardAfterwards.size(), size_t(reports));
        for (const auto& report : heardAfterwards) {
            EXPECT_EQ(report.type(), GameProto::OBJECT_ACT_TYPE_ADD);
            ASSERT_EQ(report.remove_coord_size(), 1);
            ASSERT_EQ(report.add_object_size(), 1);
            EXPECT_EQ(report.remove_coord(0).coord().SerializeAsString(),
                      report.add_object(0).coord().SerializeAsString());
            EXPECT_EQ(report.add_object(0).object().left_tap_count(), 4);
        }
    }
}

TEST(MapObject, IdleMonstersWanderAndSelectedOnesWait)
{
    SmallMap game({"....", "....", "....", "...."});
    MapObject& dragon = *MapMgr::AddMapObjectOnPosition(Point(1, 1), 50102);
    EXPECT_EQ(dragon.worker.CurrentAP(), 6);
    EXPECT_EQ(dragon.body.CurrentHP(), 100);

    engine::Vec3 home = dragon.node->WorldPosition();
    game.Step(5.6);
    EXPECT_EQ(dragon.CurrentStatus(), StatusName::WanderStatus);
    game.Step(1);
    EXPECT_NE(dragon.node->WorldPosition().XY(), home.XY());
    bool goesRight = dragon.walk.targetPos.x > dragon.node->WorldPosition().x;
    EXPECT_EQ(dragon.node->Scale().x, goesRight ? -1 : 1);

    dragon.SetSelected(true);
    home = dragon.node->WorldPosition();
    game.Step(30);
    EXPECT_EQ(dragon.node->WorldPosition().XY(), home.XY());

    dragon.SwitchStatus(StatusName::Idle);
    AnimMgr::InSituMovement(dragon, {}, 0.1f, 0.5f, engine::Ease::Linear);  // as while a merge is previewed
    game.Step(20);
    EXPECT_EQ(dragon.CurrentStatus(), StatusName::Idle);
}

TEST(MapObject, KeepsItsTipOnlyTheFirstTime)
{
    SmallMap game({"...", "...", "..."});
    constexpr int32_t chest = 40101;
    game.Row<TapEventData>(chest).showArrow = 1;
    MapMgr::AddMapObjectOnGrid({1, 1}, chest);
    auto tips = [] {
        return engine::Scene::Root()->GetAllWithin<ClickToCollectTip>(engine::Node::Hidden::Skip).size();
    };
    game.Step(6);
    EXPECT_EQ(tips(), 1u);
    MapMgr::RemoveMapObjectEntity({1, 1});
    game.Step(0.1);
    EXPECT_EQ(tips(), 0u);

    game.Restart();
    game.Build();
    MapMgr::AddMapObjectOnGrid({1, 1}, chest);
    game.Step(1);
    EXPECT_EQ(tips(), 1u);
    game.Step(5);
    EXPECT_EQ(tips(), 0u);
}

TEST(MapObject, TapsTakeObjectsOutUntilTheChestIsEmpty)
{
    SmallMap game({"....", ".c..", "...."}, {{'c', plain}});
    game.Row<MapObjectData>(plain).canClick = true;
    auto& row = game.Row<TapEventData>(plain);
    row.outputType = 1;
    row.clickTimes = {2, 2};
    row.isDestroy = true;
    row.mainOutputList.defaultLoot = {1, 20102, 0};
    row.mainOutputCount = {3, 3};
    game.Build();
    game.At(1, 1)->tap.ClickOutPut();
    EXPECT_EQ(game.At(1, 1)->tap.ClickOutPutCurrentMount(), 1);
    EXPECT_EQ(MapMgr::GetMapObjectEntityCountByID(20102), 3);
    game.At(1, 1)->tap.ClickOutPut();
    EXPECT_EQ(MapMgr::GetMapObjectEntityCountByID(plain), 0);
    EXPECT_EQ(MapMgr::GetMapObjectEntityCountByID(20102), 6);

    // On a full map a tap takes nothing out.
    for (int32_t x = 0; x < 4; x++) {
        for (int32_t y = 0; y < 3; y++) {
            if (!game.At(x, y)) MapMgr::AddMapObjectOnGrid({x, y}, plain);
        }
    }
    MapObject& last = *MapMgr::GetMapObjectEntityByID(plain);
    last.tap.ClickOutPut();
    EXPECT_EQ(last.tap.ClickOutPutCurrentMount(), 2);
    MapObject& cloud = *MapMgr::AddMapObjectOnPosition(Point(1, 1), MapObject::OBJECT_ID_STARLIGHT_CLOUD);
    cloud.tap.ClickOutPut();
    EXPECT_EQ(cloud.tap.ClickOutPutCurrentMount(), 4) << "healing light needs no cell";
}

TEST(MapObject, GoldBeyondTheLimitLiesOnTheMapUntilThereIsRoom)
{
    SmallMap game({"...", ".c.", "..."}, {{'c', 10201}});
    game.Row<TapEventData>(10201).outputCount = {25, 25};
    game.Build();
    PlayerData::SetGoldCeiling(1000);
    PlayerData::SetCurrentGold(990);
    game.At(1, 1)->tap.ClickOutPut();
    EXPECT_EQ(PlayerData::CurrentGold(), 1000);
    MapObject* coin = MapMgr::GetMapObjectEntityByID(MapObject::OBJECT_ID_SPILLING_COIN);
    ASSERT_TRUE(coin);
    EXPECT_EQ(coin->remain_amount, 15);

    coin->tap.ClickOutPut();  // the purse is still full
    EXPECT_EQ(coin->remain_amount, 15);
    PlayerData::SetCurrentGold(100);
    coin->tap.ClickOutPut();
    EXPECT_EQ(PlayerData::CurrentGold(), 115);
    EXPECT_FALSE(MapMgr::GetMapObjectEntityByID(MapObject::OBJECT_ID_SPILLING_COIN));

    // Without a free cell, the gold beyond the limit floats in a loot ball.
    game.Row<TapEventData>(10201).clickTimes = {2, 2};
    for (int32_t x = 0; x < 3; x++) {
        for (int32_t y = 0; y < 3; y++) {
            if (!game.At(x, y)) MapMgr::AddMapObjectOnGrid({x, y}, 10201);
        }
    }
    PlayerData::SetCurrentGold(990);
    game.At(1, 1)->tap.ClickOutPut();
    ASSERT_EQ(TrophyBallMgr::BaseCampTrophyBallList().size(), 1u);
    EXPECT_EQ(TrophyBallMgr::BaseCampTrophyBallList()[0].object_list[0].remain_amount, 15);
}

TEST(MapObject, ATapOnGoldCountsThoughThePurseIsFull)
{
    SmallMap game({"c.."}, {{'c', 10201}});
    PlayerData::SetGoldCeiling(1000);
    PlayerData::SetCurrentGold(1000);
    int counted = 0;
    engine::Owner listener;
    Deeds::Event_Told().Add(&listener, [&](const Deed& deed) { counted += deed.what == Deed::TapGave; });
    game.At(0, 0)->tap.ClickOutPut();
    EXPECT_EQ(counted, 1);
    ASSERT_TRUE(game.At(0, 0)) << "the tap was used up, but gave nothing";
    EXPECT_EQ(game.At(0, 0)->tap.ClickOutPutCurrentMount(), 1);
}

TEST(MapRegistry, WarnsOnceWhenThereAreTooManyDragons)
{
    SmallMap game({"..."});
    game.Row<ClientValueData>(301).value = "2";
    for (int dragons = 1; dragons <= 4; dragons++) {
        MapMgr::CreateMapObject(50102);
        game.Step(0.5);
        EXPECT_EQ(UIMgr::IsOpen(UIDef::NetErrorUI), dragons > 2) << dragons;
    }
    game.Tap("NetErrorUI/confirmButton");
    game.Step(0.5);
    EXPECT_FALSE(UIMgr::IsOpen(UIDef::NetErrorUI)) << "the player was warned once for each dragon";

    for (int i = 0; i < 2; i++) MapMgr::RecycleEntityMapObject(MapMgr::ActiveMonsterList()[0]);
    MapMgr::CreateMapObject(50102);
    game.Step(0.5);
    EXPECT_FALSE(UIMgr::IsOpen(UIDef::NetErrorUI)) << "the warning came after a merge, which is what it asks for";
}

TEST(MapObject, RainCloudsDriftUntilThePlayerHoldsThem)
{
    SmallMap game({"...", "...", "..."});
    MapObject& cloud = *MapMgr::AddMapObjectOnPosition(Point(1, 1), MapObject::OBJECT_ID_RAIN_CLOUD);
    float start = cloud.node->WorldPosition().x;
    game.Step(3);
    EXPECT_NEAR(cloud.node->WorldPosition().x, start + 3, 0.1f);
    cloud.SetSelected(true);
    game.Step(3);
    EXPECT_NEAR(cloud.node->WorldPosition().x, start + 3, 0.1f);
    cloud.SetSelected(false);
    game.Step(200);
    EXPECT_NEAR(cloud.node->WorldPosition().x, start + 103, 0.2f);
}

TEST(MapObject, FestivalGatesOpenWithTheNextChapter)
{
    SmallMap game({"...", "...", "..."});
    auto* gate = engine::Templates::Make("80401", engine::Scene::Root());
    auto* portal = gate->Get<FestivalPortal>();
    auto* picture = gate->Find("80401")->Get<engine::SpriteView>();
    gate->SetPosition({0, 3});
    portal->NextChapterChanged(false);
    EXPECT_EQ(picture->GetSprite()->name, "80401_off");
    portal->NextChapterChanged(true);
    EXPECT_FALSE(portal->ProtalIsOn()) << "the gate opened before the camera had reached it";
    game.Step(0.5);
    EXPECT_TRUE(portal->ProtalIsOn());
    EXPECT_EQ(picture->GetSprite()->name, "80401_no");
    EXPECT_TRUE(gate->Find("PortalEffect")->IsActive());
}

TEST(MapObject, AllOfAKindLeaveTheMapAndTheServer)
{
    SmallMap game({"a.a", "...", "b.a"}, {{'a', plain}, {'b', 20102}});
    GameProto::Update_object_event report;
    game.server.Heard = [&](const MsgData& heard) {
        if (heard.cmd == NetAPIDef::eCTS_GAMESER_UPDATE_OBJECT) report.ParseFromString(*heard.data);
    };
    MapMgr::RemoveALLMapObjectByID({plain, 77777});
    EXPECT_EQ(game.Land(), (std::vector<std::string>{"...", "...", "b.."}));
    game.Step(0.1);
    EXPECT_EQ(report.remove_coord_size(), 3);
}
