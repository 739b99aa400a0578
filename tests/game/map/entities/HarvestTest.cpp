#include <network.pb.h>

#include "game/core/GlobalVariable.h"
#include "game/map/entities/MapObject.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/input/TapResponse.h"
#include "game/map/loot/TrophyBallMgr.h"
#include "game/map/merge/ObjectDrop.h"
#include "game/map/records/DataConvert.h"
#include "game/tables/CommonRows.h"
#include "game/tables/MapObjectRows.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "tests/AskServer.h"
#include "tests/game/map/SmallMap.h"

namespace {

constexpr int32_t source = 20103, fruit = 20801, dragon = 50102;

// A source that gives fruit after ten seconds, and dragons that do nothing by themselves.
struct Orchard : SmallMap {
    explicit Orchard(std::vector<std::string> rows = {".....", ".s...", ".....", "....."})
        : SmallMap(std::move(rows), {{'s', source}, {'f', fruit}})
    {
        Row<MapObjectData>(source).canHarvest = true;
        auto& harvest = Row<HarvestEventData>(source);
        harvest = {.id = source, .harvestAtSameTime = 1, .time = 10, .cooldown = 100, .count = 3};
        harvest.outputItems.defaultLoot = {1, fruit, 0};
        Row<MonsterAttributesData>(dragon).collectRate = 1;
        GlobalVariable::SetAutoCollect(false);
        Build();
    }
    MapObject& Dragon(Point place) { return *MapMgr::AddMapObjectOnPosition(place, dragon); }
    void SendTo(MapObject& monster, int32_t x, int32_t y) { MapMgr::DropMonster(monster, Cell(x, y)); }
};

}  // namespace

TEST(Harvest, DragonsBringHomeWhatTheyGet)
{
    Orchard game;
    MapObject& worker = game.Dragon({1, 2});
    MapObject& tree = *game.At(1, 2);
    game.SendTo(worker, 1, 2);
    game.Step(1);
    EXPECT_EQ(worker.CurrentStatus(), StatusName::Collecting);
    EXPECT_EQ(tree.CurrentItemStatus(), ItemStatus::CollectMonsterFull);
    game.Step(5);
    EXPECT_NEAR(worker.harvester.Progress(), 0.6f, 0.1f);

    game.Step(4.5);
    EXPECT_EQ(worker.harvester.CollectArticleMapObject(), fruit);
    EXPECT_EQ(worker.worker.CurrentAP(), worker.worker.APCeiling() - 1);
    EXPECT_EQ(tree.harvest.CurrentCollectMount(), 2);
    EXPECT_EQ(tree.CurrentItemStatus(), ItemStatus::None);
    EXPECT_EQ(DataConvert::GetMapObjectGameData(worker).object_list.size(), 1u)
        << "the fruit is missing in the dragon's saved record";

    game.Step(30);  // the dragon finds a place for the fruit by itself
    EXPECT_EQ(worker.harvester.CollectArticleMapObject(), 0);
    EXPECT_EQ(MapMgr::GetMapObjectEntityCountByID(fruit), 1);
}

TEST(Harvest, KeepsItsBarWhileTheGameReconnects)
{
    Orchard game;
    MapObject& worker = game.Dragon({1, 2});
    game.SendTo(worker, 1, 2);
    game.Step(6);
    ASSERT_TRUE(game.Visible("CollectProgressbar/slider"));
    UIMgr::ShowUI(UIDef::AutoReconnectUI);
    game.Step(8);  // longer than the rest of the harvest
    UIMgr::HideUI(UIDef::AutoReconnectUI);
    game.Step(1);
    ASSERT_EQ(worker.CurrentStatus(), StatusName::Collecting);
    EXPECT_TRUE(game.Visible("CollectProgressbar/slider"));
}

TEST(Harvest, ADragonSentByThePlayerReplacesAnother)
{
    Orchard game;
    MapObject &first = game.Dragon({1, 2}), &second = game.Dragon({2, 2});
    game.SendTo(first, 1, 2);
    game.Step(2);
    game.SendTo(second, 1, 2);
    EXPECT_EQ(first.CurrentStatus(), StatusName::Idle);
    game.Step(4);
    EXPECT_EQ(second.CurrentStatus(), StatusName::Collecting);

    // The harvest ends when the player drags the source away.
    game.At(1, 2)->SetDraged(true);
    EXPECT_EQ(second.CurrentStatus(), StatusName::Idle);
    EXPECT_FALSE(second.harvester.IsCollecting());
}

TEST(Harvest, TheDragonWithTheMostWorkLeftMakesRoomUnlessItIsAlmostDone)
{
    Orchard game;
    game.Row<HarvestEventData>(source).harvestAtSameTime = 2;
    MapObject &first = game.Dragon({1, 2}), &second = game.Dragon({1, 2}), &third = game.Dragon({1, 2});
    game.SendTo(first, 1, 2);
    game.Step(3);
    game.SendTo(second, 1, 2);
    game.Step(1);
    game.SendTo(third, 1, 2);
    EXPECT_TRUE(first.harvester.IsCollecting());
    EXPECT_EQ(second.CurrentStatus(), StatusName::Idle);

    game.Row<HarvestEventData>(source).harvestAtSameTime = 1;
    third.SwitchStatusToIdle();
    ASSERT_TRUE(game.Until([&] { return first.harvester.timer.TimeLeft() < 0.9f; }));
    game.SendTo(third, 1, 2);
    EXPECT_TRUE(first.harvester.IsCollecting());
    EXPECT_FALSE(third.walk.targetObject);
}

TEST(Harvest, EndsAsSoonAsTheSourceMerges)
{
    Orchard game({"sss"});
    MapObject& worker = game.Dragon({0, 0});
    game.SendTo(worker, 0, 0);
    game.Step(2);
    ASSERT_TRUE(worker.harvester.IsCollecting());
    ObjectDrop::AnimationOverCheckMerge(*game.At(2, 0));  // as if this source had just been put there
    EXPECT_FALSE(worker.harvester.IsCollecting());
    EXPECT_EQ(game.At(0, 0)->currentMergeState, MergeState::MergeAnimation);
    game.SendTo(worker, 0, 0);
    EXPECT_EQ(worker.CurrentStatus(), StatusName::Idle) << "a dragon sets out for a source that is about to disappear";
}

TEST(Harvest, UsedUpSourcesDisappearAndNothingIsLostWithoutRoom)
{
    Orchard game({"sf", "ff"});
    game.Row<HarvestEventData>(source).count = 1;
    game.Row<HarvestEventData>(source).noCountDestroy = true;
    game.Build();
    MapObject& worker = game.Dragon({0, 1});
    game.SendTo(worker, 0, 1);
    game.Step(11.5);
    EXPECT_FALSE(game.At(0, 1));
    MapMgr::AddMapObjectOnGrid({0, 1}, fruit);
    worker.SwitchStatusToIdle();  // as when the player picks up the dragon; no land is free for the fruit
    EXPECT_EQ(MapMgr::GetBothMapObjectEntityByObjectType().size(), 1u);
}

TEST(Harvest, IsLostWithAWordWhenThereIsNoRoomAmongTooManyLootBalls)
{
    Orchard game({"sf", "ff"});
    game.Row<ClientValueData>(102).value = "0";
    MapObject& worker = game.Dragon({0, 1});
    game.SendTo(worker, 0, 1);
    TrophyBallMgr::AddTrophyBall(Point(0, 0), {fruit});
    game.Step(11.5);
    worker.SwitchStatusToIdle();  // as when the player picks up the dragon; no land is free for the fruit
    EXPECT_EQ(MapMgr::GetBothMapObjectEntityByObjectType().size(), 1u);
    EXPECT_TRUE(UIMgr::IsOpen("NetErrorUI"));
}

TEST(Harvest, NoDragonIsSentWithTooManyLootBalls)
{
    Orchard game({"sfff"});
    MapObject& worker = game.Dragon({1, 0});
    for (bool isFull : {true, false}) {
        for (int i = 0; i < 100 && isFull; i++) TrophyBallMgr::AddTrophyBall(Point(0, 0), {fruit});
        if (!isFull) MapMgr::RemoveMapObjectEntity({3, 0});
        TapResponse::DoubleClick(*game.At(0, 0));
        EXPECT_EQ(worker.CurrentStatus() == StatusName::MoveToCollect, !isFull);
    }
}

TEST(Harvest, ADoubleTapHurriesTheFirstDragonOnItsWay)
{
    Orchard game;
    game.Row<HarvestEventData>(source).harvestAtSameTime = 3;
    MapObject &first = game.Dragon({4, 0}), &second = game.Dragon({4, 0}), &idle = game.Dragon({1, 2});
    MapObject& tree = *game.At(1, 2);
    first.SpecifiedTargetObject(&tree);
    second.SpecifiedTargetObject(&tree);
    TapResponse::DoubleClick(tree);
    EXPECT_TRUE(first.walk.isDoubleClick);
    EXPECT_FALSE(second.walk.isDoubleClick);
    EXPECT_EQ(idle.CurrentStatus(), StatusName::Idle);
}

TEST(Harvest, ADoubleTapTellsThatNothingIsLeft)
{
    Orchard game;
    game.Row<HarvestEventData>(source).count = 1;
    game.Build();
    game.SendTo(game.Dragon({1, 2}), 1, 2);
    for (bool isEmpty : {false, true}) {
        game.Step(isEmpty ? 11 : 1);
        TapResponse::DoubleClick(*game.At(1, 2));
        game.Step(0.1);
        EXPECT_EQ(game.Visible("FirstLevelTip"), isEmpty);
    }
}

TEST(Harvest, TheServerKnowsWhatHasGrownBack)
{
    Orchard game;
    MapObject& tree = *game.At(1, 2);
    tree.ReportChange(GameProto::OBJECT_ACT_TYPE_COLLECT_UPDATE);
    game.SendTo(game.Dragon({1, 2}), 1, 2);
    game.driver->Step(11.5, 10);
    ASSERT_EQ(tree.harvest.CurrentCollectMount(), 2);
    game.driver->Step(101, 1);
    ASSERT_EQ(tree.harvest.CurrentCollectMount(), 3);

    const auto saved = GameAtTheServer(game.server);
    for (const auto& cell : saved.game_data().camp_data().grid()) {
        if (cell.coord().x() == 1 && cell.coord().y() == 2) EXPECT_EQ(cell.entity().left_collect_count(), 3);
    }
}

TEST(Harvest, RaidersGoForTheNearestSourceAtOnce)
{
    Orchard game({"s......s"});
    GlobalVariable::SetGameState(GameState::PlunderMode);
    MapObject& raider = game.Dragon({5, 0});
    raider.ai.MonsterAIForPlunder();
    EXPECT_EQ(raider.walk.targetObject.Get(), game.At(7, 0));
}
