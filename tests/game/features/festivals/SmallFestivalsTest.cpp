#include <network.pb.h>

#include "engine/scene/Drawing.h"
#include "engine/scene/DrawOrder.h"
#include "game/core/Deeds.h"
#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/features/festivals/EasterEggsModel.h"
#include "game/features/festivals/ExchangeActivityModel.h"
#include "game/features/festivals/MonsterMergeActivityModel.h"
#include "game/features/festivals/MonthlyActivityModel.h"
#include "game/map/entities/MapObject.h"
#include "game/map/input/TapResponse.h"
#include "game/map/loot/TrophyBallMgr.h"
#include "game/map/records/ObjectReport.h"
#include "game/net/NetAPI.h"
#include "game/net/NetAPIDef.h"
#include "game/purse/PlayerModel.h"
#include "game/tables/FestivalRows.h"
#include "game/tables/L10NMgr.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "tests/AskServer.h"
#include "tests/game/map/ServerCopy.h"
#include "tests/game/map/SmallMap.h"

using namespace GameProto;

namespace {

MapObject* Stall() { return MapMgr::GetMapObjectEntityByID(MapObject::OBJECT_ID_EXCHANGE_ITEM); }

// A small island on the given day of January, with the festivals of the server's real calendar.
struct Festival : SmallMap {
    Festival(int day, std::vector<std::string> rows, std::vector<Kind> kinds = {}) : SmallMap(std::move(rows), kinds)
    {
        constexpr int64_t newYear = 1798761600;
        int64_t now = newYear + 86400 * (day - 1);
        GlobalVariable::SetGameState(GameState::MainSceneMode);
        server.SetClock(now * 1000);
        NetAPI::RequestTimeStamp([] {});
        Step(0.1);
        while (PlayerData::Level() < 6) PlayerData::SetCurrentExp(PlayerModel::NeededExp());
        MonthlyActivityModel::LoadGameDataFromServer();
        Build();
        Step(1);
        UIMgr::HideUI(UIDef::InGameMajorFestivalsAccouncementUI);
    }
    // Merges until an exchange stall appears. It wishes for trees, because no other wish can be drawn.
    void WishForTrees()
    {
        for (const auto* row : TableDataMgr::GetAllExchangeActivityTaskDatas()) {
            if (row->id != 1) Row<ExchangeActivityTaskData>(row->id).weight = 0;
        }
        for (int merges = 0; merges < 50 && !Stall(); merges++) Deeds::Tell({.what = Deed::Merged, .id = 20101});
        ASSERT_TRUE(Stall());
        Step(1);
    }
    // The player's progress in the festivals, as the server has stored it.
    Large_festival_event_data AtTheServer()
    {
        constexpr int32_t part = NetAPIDef::eCTS_GET_LARGE_FESTIVAL_EVENT_DATA;
        return AskServer<Response_large_festival_event_data>(server, part).data();
    }
};

}  // namespace

TEST(SmallFestivals, AStallTakesWhatItWishesForAndGivesItsReward)
{
    Festival game(18, {"aaa..", ".b...", "....."}, {{'a', 20103}, {'b', 20105}});  // b stands behind the stall's sign
    game.Row<ExchangeActivityRewardData>(0).needScore = 10;
    game.WishForTrees();
    game.Picture("ExchangeStall");
    EXPECT_TRUE(Stall()->node->FindBelow("WeeklyCard_2"))
        << "the stall does not sparkle, though its wish can be granted";

    game.driver->Tap(game.driver->PlaceOf("exchangeActivityItemSlider/plaque"));
    game.Step(1);
    game.Picture("ExchangeActivityUI");
    game.Tap("ExchangeActivityUI/completeButton");
    game.Step(3);
    EXPECT_FALSE(Stall());
    EXPECT_EQ(MapMgr::GetMapObjectEntityCountByID(20103), 0) << "the things were not handed over";
    EXPECT_EQ(TrophyBallMgr::BaseCampTrophyBallList().size(), 1u);
    EXPECT_EQ(ExchangeActivityModel::CurrentScore(), 10);

    game.Show(UIDef::ExchangeActivityRewardUI);
    game.Picture("ExchangeActivityRewardUI");
    game.Tap("ExchangeActivityRewardUI/receiveButton");
    game.Step(1);
    EXPECT_EQ(ExchangeActivityModel::ReceivedID(), 1);
    EXPECT_EQ(TrophyBallMgr::BaseCampTrophyBallList().size(), 2u);
    const Large_festival_event_data kept = game.AtTheServer();
    EXPECT_EQ(kept.exchange().score(), 10u);
    EXPECT_EQ(kept.exchange().received_index(), 1u);
    EXPECT_EQ(kept.exchange().task_list(0).status(), FESTIVAL_TASK_STATUS_COMPLETE);
}

TEST(SmallFestivals, AnImpossibleNumberOfTakenRewardsCountsAsNone)
{
    Festival game(18, {"..."});
    Large_festival_event_data data = game.AtTheServer();
    data.mutable_exchange()->set_received_index(UINT32_MAX);
    ExchangeActivityModel::IntializeGameData(data);
    EXPECT_EQ(ExchangeActivityModel::ReceivedID(), 0);
}

TEST(SmallFestivals, AStallIsServedThoughThePlayerLeavesTheIslandMeanwhile)
{
    Festival game(18, {"aaa..", ".....", "....."}, {{'a', 20103}});
    game.Show(UIDef::MainUI);
    game.Build();  // the small island again, in place of the player's own
    game.WishForTrees();
    ExchangeActivityModel::Serve(*Stall(), false);
    game.Step(0.2);
    UIMgr::HideUI(UIDef::MainUI);
    game.Step(1);
    EXPECT_EQ(ExchangeActivityModel::CurrentScore(), 10);
    EXPECT_EQ(TrophyBallMgr::BaseCampTrophyBallList().size(), 1u);
    EXPECT_EQ(game.AtTheServer().exchange().score(), 10u);
}

TEST(SmallFestivals, AnInterruptedDeliveryLeavesThingsAndStallsAsTheyWere)
{
    enum { StallGoes, IslandGoes, MarketIsAskedFor };
    for (int what : {StallGoes, IslandGoes, MarketIsAskedFor}) {
        SCOPED_TRACE(what);
        Festival game(18, {"aaa..", ".....", "....."}, {{'a', 20103}});
        game.WishForTrees();
        ExchangeActivityModel::Serve(*Stall(), false);
        game.Step(0.2);
        if (what == StallGoes) MapMgr::RemoveMapObjectEntity(*Stall());
        if (what == IslandGoes) game.Build();
        for (int frame = 0; frame < 60; frame++) {
            if (what == MarketIsAskedFor) MonthlyActivityModel::LoadGameDataFromServer();
            game.Step(1 / 30.0);
        }
        game.Step(0.5);
        for (int32_t x = 0; x < 3; x++) {
            ASSERT_TRUE(game.At(x, 2));
            EXPECT_TRUE(game.At(x, 2)->isCanBeSelected);
            EXPECT_GT(game.At(x, 2)->harvest.CurrentCollectMount(), 0) << "the tree has lost its fruit";
            EXPECT_EQ(game.At(x, 2)->currentMergeState, MergeState::CanMerge);
            EXPECT_NEAR(game.At(x, 2)->node->Scale().x, 1, 0.01);
        }
        game.WishForTrees();
        TapResponse::ClickInPeriodTimeLiftUp(*Stall());
        game.Step(1);
        EXPECT_TRUE(UIMgr::IsOpen(UIDef::ExchangeActivityUI));
    }
}

TEST(SmallFestivals, AStallCostsThePriceShownThoughAnotherWishedObjectAppearsMeanwhile)
{
    Festival game(18, {"a....", ".....", "....."}, {{'a', 20103}});
    game.WishForTrees();
    PlayerData::SetCurrentGem(1000);
    const int32_t price =
        ExchangeActivityModel::GetExchangeActivityData(Stall()->exchangeActivityItemID)->NeedDiamond();
    ExchangeActivityModel::Serve(*Stall(), true);
    game.Step(0.2);
    MapMgr::AddMapObjectOnGrid({4, 0}, 20103);
    game.Step(3);
    EXPECT_FALSE(Stall());
    EXPECT_EQ(PlayerData::CurrentGem(), 1000 - price);
}

TEST(SmallFestivals, AStallThatOutlastedItsMarketInALootBallIsGoneAtTheServerToo)
{
    Festival nursery(25, {"..."});
    MapObjectGameData ball = TrophyBallMgr::GetNewTrophyBallData({MapObject::OBJECT_ID_EXCHANGE_ITEM});
    ball.object_list[0].taskID = 1;
    ObjectReport report;
    report.AddFloating(TrophyBallMgr::BringHome(ball));
    report.Send(0);
    TapResponse::ClickInPeriodTimeLiftUp(*MapMgr::GetBothMapObjectEntityByObjectType().at(0));
    nursery.Step(1);
    EXPECT_FALSE(Stall());
    EXPECT_EQ(DifferenceAtTheServer(nursery.server).find("70027"), std::string::npos);
}

TEST(SmallFestivals, RefusedRequestsRemoveNothing)
{
    Festival market(18, {".....", ".....", "....."});
    market.WishForTrees();
    Get_festival_open_data_response first;
    Response_large_festival_event_data second;
    first.set_status(LARGE_FESTIVAL_EVENT_STATUS_UNKNOWN_ERROR);
    second.set_status(LARGE_FESTIVAL_EVENT_STATUS_UNKNOWN_ERROR);
    for (bool isFirst : {true, false}) {
        isFirst ? market.server.Reply(first) : market.server.Reply(second);
        MonthlyActivityModel::LoadGameDataFromServer();
        market.Step(0.5);
        EXPECT_TRUE(Stall());
        EXPECT_FALSE(MonthlyActivityModel::GetState(MonthlyActivityType::Exchange));
        TapResponse::ClickInPeriodTimeLiftUp(*Stall());
        market.Step(1);
        market.Tap("ExchangeActivityUI/deleteButton");
        EXPECT_EQ(market.Text("thirdLevelTip/text"), L10NMgr::GetText(Words::TryAgain)) << "the market seems over";
        MonthlyActivityModel::AgainRequestServerGameData();
        market.Step(0.5);
        EXPECT_TRUE(Stall() && MonthlyActivityModel::GetState(MonthlyActivityType::Exchange));
    }
}

TEST(SmallFestivals, NewDragonsCountForTheNursery)
{
    Festival game(25, {"..."});
    Deeds::Tell({Deed::Created, 50102});
    MonthlyActivityModel::AgainRequestServerGameData();  // as the game does when the player has returned home
    for (int dragons = 1; dragons < 5; dragons++) Deeds::Tell({Deed::Created, 50102});
    game.Step(0.5);
    const MonsterMergeData& task = MonsterMergeActivityModel::MonsterMergeDataList().at(0);
    ASSERT_TRUE(task.CanReceive());
    game.Show("MergeMonsterActivityUI");
    game.Picture("MergeMonsterActivityUI");
    MonsterMergeActivityModel::ReceiveMergeActivityReward(0);
    game.Step(1);
    EXPECT_EQ(task.receiveIndex, 1);
    EXPECT_EQ(TrophyBallMgr::BaseCampTrophyBallList().size(), 1u);
    EXPECT_FALSE(task.CanReceive());
    EXPECT_EQ(game.AtTheServer().merge().merge_data(0).received_index(), 1u);
}

TEST(SmallFestivals, NewDragonsCountThoughTheServerDoesNotSayWhatIsOn)
{
    Festival game(25, {"..."});
    Get_festival_open_data_response refusal;
    refusal.set_status(LARGE_FESTIVAL_EVENT_STATUS_UNKNOWN_ERROR);
    game.server.Reply(refusal);
    MonthlyActivityModel::AgainRequestServerGameData();
    Deeds::Tell({Deed::Created, 50102});
    game.Step(0.5);
    Deeds::Tell({Deed::Created, 50102});
    MonthlyActivityModel::AgainRequestServerGameData();
    game.Step(0.5);
    EXPECT_EQ(MonsterMergeActivityModel::MonsterMergeDataList().at(0).completeCount, 2);

    // From here on the game knows of no festival, as at a login.
    MonthlyActivityModel::CloseAllActivityAction(MonthlyActivityType::Task);
    game.server.Reply(refusal);
    MonthlyActivityModel::AgainRequestServerGameData();
    game.Step(0.5);
    Deeds::Tell({Deed::Created, 50102});
    MonthlyActivityModel::AgainRequestServerGameData();
    game.Step(0.5);
    EXPECT_EQ(MonsterMergeActivityModel::MonsterMergeDataList().at(0).completeCount, 3);
}

TEST(SmallFestivals, AnEggTalksBeforeItGivesItsOnePresent)
{
    Festival game(23, {"a.."}, {{'a', 70032}});
    EasterEggsModel::RequestEggAvicityInfo();
    game.Step(1);
    EXPECT_TRUE(EasterEggsModel::HaveEaseterEggs());
    Easter_egg_response refusal;
    refusal.set_status(GAME_COMMON_STATUS_FAILED);
    game.server.Reply(refusal);  // to the first claim, after which the egg is silent until the next visit
    for (int visit = 0; visit < 2; visit++) {
        for (int taps = 0; taps < (visit ? 5 : 10); taps++) {
            ASSERT_TRUE(game.At(0, 0)) << "the egg went too early; taps so far: " << taps;
            TapResponse::ClickInPeriodTimeLiftUp(*game.At(0, 0));
            game.Step(1);
            if (taps == 1) game.Picture("EasterEgg");
        }
        if (visit) break;
        game.At(0, 0)->node->SetActive(false);
        game.At(0, 0)->node->SetActive(true);
        EXPECT_TRUE(game.Visible("bubble/nextDialogueButton"));
    }
    EXPECT_FALSE(game.At(0, 0));
    EXPECT_EQ(TrophyBallMgr::BaseCampTrophyBallList().size(), 1u);
    EasterEggsModel::RequestEggAvicityInfo();
    game.Step(1);
    EXPECT_FALSE(EasterEggsModel::HaveEaseterEggs());
}

TEST(SmallFestivals, AnEggsWordsCoverTheObjectsBeforeIt)
{
    Festival game(23, {"ba"}, {{'a', 70032}, {'b', 20101}});
    std::vector<const Node*> fromBack;
    for (const auto& [drawing, canvas] : engine::DrawOrder::All()) fromBack.push_back(drawing->node);
    auto place = [&](const char* name) { return std::ranges::find(fromBack, name, &Node::Name); };
    ASSERT_NE(place("20101"), fromBack.end());
    ASSERT_NE(place("context"), fromBack.end());
    EXPECT_TRUE(place("20101") < place("context")) << "the tree in front covers what the egg says";
}

TEST(SmallFestivals, AnEggGivesItsPresentThoughTheHuntHasJustEndedAtTheServer)
{
    Festival game(24, {"..."});
    game.server.SetClock(game.server.Now() + 86400'000);
    EasterEggsModel::SendServerClickEgg({0, 0});
    game.Step(0.5);
    EXPECT_EQ(TrophyBallMgr::BaseCampTrophyBallList().size(), 1u);
}

TEST(SmallFestivals, OnAFullIslandAnEggComesInABottle)
{
    Festival game(23, {"a"}, {{'a', 20101}});
    EasterEggsModel::RequestEggAvicityInfo();
    game.Step(1);
    const auto* bottles = MapMgr::GetNoSaveMapObjectEntityListByID(EasterEggsModel::WaterEasterEggsId);
    ASSERT_TRUE(bottles);
    MapMgr::RemoveMapObjectEntity({0, 0});
    TapResponse::ClickInPeriodTimeLiftUp(*bottles->front());
    ASSERT_TRUE(game.At(0, 0));
    EXPECT_TRUE(EasterEggsModel::IsEasterEggs(game.At(0, 0)->Id()));
}
