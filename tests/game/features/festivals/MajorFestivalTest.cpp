#include <network.pb.h>

#include "engine/assets/Settings.h"
#include "engine/desktop/Device.h"
#include "engine/Names.h"
#include "engine/net/Http.h"
#include "game/account/AntiAddictionMgr.h"
#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/core/TimerMgr.h"
#include "game/features/activities/CheckActivityModel.h"
#include "game/features/festivals/MajorFestivalGloryModel.h"
#include "game/features/festivals/MajorFestivalsChapterModel.h"
#include "game/features/festivals/MajorFestivalsLotteryModel.h"
#include "game/features/festivals/MajorFestivalsModel.h"
#include "game/features/festivals/MonthlyActivityModel.h"
#include "game/features/mail/MailModel.h"
#include "game/features/shop/ShopUIModel.h"
#include "game/map/entities/MapObject.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/input/TapResponse.h"
#include "game/map/loot/TrophyBallMgr.h"
#include "game/map/MapMgr.h"
#include "game/net/NetAPI.h"
#include "game/net/NetAPIDef.h"
#include "game/presentation/CommonObjectMgr.h"
#include "game/presentation/GetObjectUICtrl.h"
#include "game/purse/PlayerModel.h"
#include "game/storage/LocalCache.h"
#include "game/storage/PlayerProfile.h"
#include "game/tables/ChapterRows.h"
#include "game/tables/FestivalRows.h"
#include "game/tables/L10NMgr.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "tests/AskServer.h"
#include "tests/TestGame.h"

namespace {

using Type = MonthlyActivityType;
using Model = MajorFestivalsModel;

Point FreeCell()
{
    for (const MapGrid* cell : MapMgr::MapGrids()) {
        if (cell->Status() == MapGridState::UnlockAndCured && !cell->entity) return cell->point;
    }
    throw std::runtime_error("there is no free cell");
}

// A player of level 10 on the fifth day of January's large festival, unless the test says otherwise.
struct Festival : TestGame {
    static constexpr int64_t fifthOfJanuary = 2682720000, day = 86400;
    explicit Festival(int64_t now = fifthOfJanuary, int32_t level = 10)
    {
        LocalCache::Init(PlayerData::UserID());
        server.SetClock(now * 1000);
        NetAPI::RequestTimeStamp([] {});
        Step(0.1);
        while (PlayerData::Level() < level) PlayerData::SetCurrentExp(PlayerModel::NeededExp());
        MonthlyActivityModel::LoadGameDataFromServer();
        Step(0.1);
    }
    void EnterIsland()
    {
        Show(UIDef::MajorFestivalsUI);
        while (MapMgr::IsMapInitialzeLoading()) Step(0.1);
        Step(3);
    }
    void GoHome()
    {
        Tap("MajorFestivalsSceneUI/backBaseCampButton");
        while (MapMgr::IsMapInitialzeLoading()) Step(0.1);
        EXPECT_EQ(GlobalVariable::GameState(), GameState::MainSceneMode);
        UIMgr::HideUI(UIDef::MainUI);
        MonthlyActivityModel::AgainRequestServerGameData();  // as the game does when the player has returned home
        Step(0.1);
    }
    void CollectLights(int count)
    {
        constexpr int32_t light = 80003;  // 50 points
        for (int i = 0; i < count; i++) {
            MapMgr::AddMapObjectOnGrid(FreeCell(), light)->tap.ClickOutPut();
            Step(0.1);
            EXPECT_EQ(MapMgr::GetMapObjectEntityCountByID(light), 0);
        }
    }
};

}  // namespace

TEST(Festivals, AreOnByTheCalendar)
{
    struct {
        int64_t day;
        int32_t level;
        bool isOn, isKnown;
    } cases[] = {{0, 10, true, true}, {0, 5, false, true}, {9, 10, true, true}, {10, 10, false, false}};
    for (auto [day, level, isOn, isKnown] : cases) {
        Festival game(Festival::fifthOfJanuary + day * Festival::day, level);
        EXPECT_EQ(Model::IsActivityOpen(), isOn) << day << ", level " << level;
        EXPECT_EQ(MonthlyActivityModel::Find(Type::MaojorFestival) != nullptr, isKnown) << day;
        if (isOn || !isKnown) continue;
        PlayerData::SetCurrentExp(PlayerModel::NeededExp());  // the festival is open from the next level on
        game.Step(0.1);
        EXPECT_TRUE(Model::IsActivityOpen());
    }
}

TEST(Festivals, FollowEachOtherWithoutANewStart)
{
    constexpr int64_t lastMinuteOfFebruary = Festival::fifthOfJanuary + 55 * Festival::day - 60;
    Festival game(lastMinuteOfFebruary);
    EXPECT_TRUE(MonthlyActivityModel::GetState(Type::Task));
    CheckActivityModel::Requset_CheckActivityData();  // also waits for midnight
    game.server.SetClock(game.server.Now() + 120 * 1000);
    auto shown = Sprites::Get("festival_emblem");
    game.Step(180);
    EXPECT_TRUE(Model::IsActivityOpen());
    EXPECT_EQ(shown->region, Sprites::Get("festival_emblem_03")->region) << "open panels still show February's emblem";
}

TEST(Festivals, EndWithANoticeAndTakeThePlayerHome)
{
    for (bool isRefusedAfterABreak : {false, true}) {
        SCOPED_TRACE(isRefusedAfterABreak);
        Festival game;
        game.EnterIsland();
        ASSERT_EQ(GlobalVariable::GameState(), GameState::EventTemplate);
        game.server.SetClock(game.server.Now() + 10 * Festival::day * 1000);
        MonthlyActivityModel::OpenTime(Type::MaojorFestival, uint64_t(TimerMgr::GetSeconds() + 5));
        if (isRefusedAfterABreak) {
            GameProto::Get_festival_open_data_response refusal;
            refusal.set_status(GameProto::LARGE_FESTIVAL_EVENT_STATUS_UNKNOWN_ERROR);
            game.server.Reply(refusal);
            MonthlyActivityModel::LoadGameDataFromServer();
        }
        game.Step(6);
        EXPECT_FALSE(Model::IsActivityOpen());
        game.Tap("MonthActivityOverUI/closeButton");
        EXPECT_EQ(GlobalVariable::GameState(), GameState::MainSceneMode);
    }
}

TEST(Festivals, AreSaidToEndInThreeHoursOnlyWhenTheyDo)
{
    for (auto [hoursAsleep, notices] : {std::pair(6, 1), std::pair(12, 0)}) {
        Festival game(Festival::fifthOfJanuary + 10 * Festival::day - 9 * 3600);
        int32_t shown = 0;
        engine::Device::SetServices({.notify = [&](auto& text) { shown += text == L10NMgr::GetText(28000005); }});
        Scene::Focus(false);
        NetAPI::TakeServerTime(std::to_string(TimerMgr::GetMillisecond() + hoursAsleep * 3'600'000));
        game.Step(0.1);
        EXPECT_EQ(shown, notices) << hoursAsleep;
    }
}

TEST(Festivals, UseThePicturesOfTheirMonth)
{
    Festival game(Festival::fifthOfJanuary + 181 * Festival::day);  // the fifth of July
    ASSERT_EQ(Model::GloryMonth(), 7);
    EXPECT_EQ(Sprites::Get("festival_emblem")->region, Sprites::Get("festival_emblem_07")->region);
}

TEST(Festivals, TakeThePlayerHomeWhenTheyEndedWhileTheConnectionWasAway)
{
    Festival game;
    game.EnterIsland();
    game.server.SetClock(game.server.Now() + 10 * Festival::day * 1000);
    MonthlyActivityModel::LoadGameDataFromServer();  // as after each lost connection
    game.Step(1);
    game.Tap("MonthActivityOverUI/closeButton");
    EXPECT_EQ(GlobalVariable::GameState(), GameState::MainSceneMode);
}

TEST(Festivals, CloseTheirWindowsWhenTheyEndedWhileTheConnectionWasAway)
{
    Festival game;
    game.Show(UIDef::MajorFestivalsEntranceUI);
    game.Tap("MajorFestivalsEntranceUI/easterEnterButton");
    game.server.SetClock(game.server.Now() + 10 * Festival::day * 1000);
    MonthlyActivityModel::LoadGameDataFromServer();
    game.Step(1);
    EXPECT_FALSE(UIMgr::IsOpen(UIDef::MajorFestivalGloryRewardUI)) << "the server would refuse a claim";
    EXPECT_FALSE(UIMgr::IsOpen(UIDef::MajorFestivalsEntranceUI));
}

TEST(Festivals, CollectedLightsLeadToTheNextIsland)
{
    Festival game;
    game.EnterIsland();
    int32_t first = MajorFestivalsChapterModel::CurrentChapterIndex();
    EXPECT_EQ(first, 10101);
    game.CollectLights(10);
    game.Step(3);
    EXPECT_EQ(Model::FestivalsLevel(), 5);  // the levels take 60, 80, 100, 120 and 140 of the 500 points
    EXPECT_EQ(Model::Integral(), 0);

    TapResponse::Event_PortalBeClick().Raise();
    game.Step(1);
    game.Tap("MajorFestivalsSceneUI/nextChapterOKButton");
    while (MapMgr::IsMapInitialzeLoading()) game.Step(0.1);
    EXPECT_EQ(MajorFestivalsChapterModel::CurrentChapterIndex(), first + 1);

    // The server has stored the island and the level.
    MonthlyActivityModel::AgainRequestServerGameData();
    game.Step(0.1);
    EXPECT_EQ(MajorFestivalsChapterModel::CurrentChapterIndex(), first + 1);
    EXPECT_EQ(Model::FestivalsLevel(), 5);
}

TEST(Festivals, ShowNewPointsAtOnce)
{
    Festival game;
    game.EnterIsland();
    Model::AddEventScore(50);
    EXPECT_EQ(game.Text("MajorFestivalsSceneUI/scoreValueText"), "50");
    game.Step(0.2);
    game.Picture("festival_points");
}

TEST(Festivals, AtTheLastLevelTheBarShowsNoPoints)
{
    Festival game;
    game.EnterIsland();
    Model::SetFestivalsLevel(Model::MaxLevel());
    game.CollectLights(1);
    game.Step(1);
    EXPECT_EQ(game.Text("MajorFestivalsSceneUI/scoreValueText"), L10NMgr::GetText(31200016));
    EXPECT_FALSE(game.Visible("MajorFestivalsSceneUI/scoreTitleText"));
    game.Picture("festival_highest_level");
}

TEST(Festivals, SellTheirGoodsOnceTheServerAgrees)
{
    Festival game;
    game.EnterIsland();
    PlayerData::SetCurrentGold(500);
    ShopUIModel::Offer offer = ShopUIModel::GetCurrntFestivalLevelShop().at(0);
    int32_t gold = PlayerData::CurrentGold(), price = offer->Price();
    size_t before = MapMgr::GetMapObjectEntityCountByID(offer->PlacedObject());
    ShopUIModel::BuyGoods(*offer);
    EXPECT_EQ(MapMgr::GetMapObjectEntityCountByID(offer->PlacedObject()), before);
    game.Step(0.1);
    EXPECT_EQ(PlayerData::CurrentGold(), gold - price);
    EXPECT_EQ(MapMgr::GetMapObjectEntityCountByID(offer->PlacedObject()), before + 1);
    EXPECT_EQ(offer->buyCount, 1);

    auto buyTwo = [] {
        for (size_t place : {0, 1}) ShopUIModel::BuyGoods(*ShopUIModel::GetCurrntFestivalLevelShop().at(place));
    };
    buyTwo();
    game.Step(0.1);
    EXPECT_EQ(offer->buyCount, 2);
    EXPECT_EQ(ShopUIModel::GetCurrntFestivalLevelShop().at(1)->buyCount, 0)
        << "the second offer was sold while the first purchase waited for its answer";

    game.Tap("MajorFestivalsSceneUI/shopButton");
    GameProto::Large_festival_event_common_response refusal;
    refusal.set_status(GameProto::LARGE_FESTIVAL_EVENT_STATUS_REQUEST_ERROR);
    game.server.Reply(refusal);
    buyTwo();
    game.Step(1);
    EXPECT_EQ(offer->buyCount, 2);
    EXPECT_TRUE(game.Visible("ShopUI/row_1/buyButton"))
        << "the goods vanished while the server was asked about the festival";
}

TEST(Festivals, WhatWasPaidForArrivesThoughTheAnswerWasLost)
{
    Festival game;
    game.EnterIsland();
    ShopUIModel::Offer offer = ShopUIModel::GetCurrntFestivalLevelShop().at(0);
    size_t before = MapMgr::GetMapObjectEntityCountByID(offer->PlacedObject());
    GameProto::Event_buy_shop_product_event event;
    event.set_id(uint32_t(offer->ShopID()));
    AskServer<GameProto::Large_festival_event_common_response>(game.server, NetAPIDef::eCTS_EVENT_BUY_SHOP_PRODUCT,
                                                               event);
    for (int visit = 0; visit < 2; visit++) {  // the second visit must not deliver again
        game.GoHome();
        game.EnterIsland();
        EXPECT_EQ(MapMgr::GetMapObjectEntityCountByID(offer->PlacedObject()), before + 1);
    }

    // Land that an older version of the game has stored has no list of delivered goods. They all count as delivered.
    game.GoHome();
    engine::Settings::Delete(PlayerProfile::KeyMajorFestivalsGoods());
    MonthlyActivityModel::AgainRequestServerGameData();
    game.Step(0.1);
    game.EnterIsland();
    EXPECT_EQ(MapMgr::GetMapObjectEntityCountByID(offer->PlacedObject()), before + 1);
}

TEST(Festivals, TheirIslandIsAsThePlayerLeftIt)
{
    Festival game;
    game.EnterIsland();
    auto objects = [] {
        std::map<int32_t, size_t> all;
        for (const auto& [id, list] : MapMgr::EntityMapObjectDic()) {
            if (!list.empty()) all[id] = list.size();
        }
        return all;
    };
    constexpr int32_t lantern = 80003;
    MapMgr::AddMapObjectOnGrid(FreeCell(), lantern);
    auto before = objects();
    game.GoHome();
    game.Step(1);  // until the server has said again which festival is on
    game.EnterIsland();
    EXPECT_EQ(objects(), before);
}

TEST(Festivals, TheirTasksShowNoStar)
{
    Festival game;
    game.EnterIsland();
    game.Show(UIDef::TaskUI);
    EXPECT_TRUE(game.Visible("TaskUI/title"));
    EXPECT_FALSE(game.Visible("TaskUI/taskStarImage")) << "the star lies on the title";
    game.Picture("FestivalTasks");
}

TEST(GloryPass, GivesEachLaneOnceUpToTheLevelReached)
{
    Festival game;
    game.EnterIsland();
    game.CollectLights(10);
    game.Step(4);
    EXPECT_EQ(MajorFestivalGloryModel::GetNormalRedPoint(), 5);
    EXPECT_EQ(MajorFestivalGloryModel::GetGloryRedPoint(), 0);
    game.Show(UIDef::MajorFestivalGloryRewardUI);
    game.Picture("MajorFestivalGloryRewardUI");
    AntiAddictionMgr::Initialize(true, true);
    MajorFestivalGloryModel::RequestServer_ActivateMajorGlory(MajorFestivalGloryModel::Normal_Activate_ID);
    game.Step(1);
    EXPECT_EQ(MajorFestivalGloryModel::GetGloryRedPoint(), 10);
    EXPECT_EQ(MonthlyActivityModel::Find(Type::MaojorFestival)->redMount, 15);
    size_t balls = TrophyBallMgr::BaseCampTrophyBallList().size();
    for (const char* lane : {"Normal", "Glory"}) {
        game.Tap(Format("MajorFestivalGloryRewardUI/receive{0}Button", lane));
        EXPECT_EQ(TrophyBallMgr::BaseCampTrophyBallList().size(), ++balls) << lane;
        game.Tap("getObjectUI/confirmButton");
    }
    EXPECT_FALSE(MajorFestivalGloryModel::HaveRewardToReceive());
    EXPECT_EQ(MonthlyActivityModel::Find(Type::MaojorFestival)->redMount, 0);
    MonthlyActivityModel::AgainRequestServerGameData();
    game.Step(0.1);
    EXPECT_FALSE(MajorFestivalGloryModel::HaveRewardToReceive());
}

TEST(GloryPass, GivesOneLaneWhileTheOtherIsStillDue)
{
    Festival game;
    MajorFestivalGloryModel::ActivateMajorGlorySucceed(MajorFestivalGloryModel::Normal_Activate_ID);
    MajorFestivalsModel::SetFestivalsLevel(5);
    for (bool isGlory : {false, true}) {
        GameProto::Large_festival_event_common_response yes;
        yes.set_status(GameProto::LARGE_FESTIVAL_EVENT_STATUS_SUCCESS);
        game.server.Reply(yes);
        MajorFestivalGloryModel::RequestReward(isGlory, [](const auto&) {});
    }
    game.Step(0.1);
    EXPECT_FALSE(MajorFestivalGloryModel::HaveRewardToReceive());
}

TEST(FestivalLottery, ADrawReachesAtMostOneStageAndTheLastOneBeginsANewRound)
{
    Festival game;
    using Lottery = MajorFestivalsLotteryModel;
    const LotteryData table{.stageOutput = {10, 1, 1, 30, 1, 1, 60, 1, 1}};
    struct {
        int32_t points, count, stage;
    } draws[] = {{5, 5, 0}, {40, 45, 1}, {1, 46, 2}, {19, 5, 0}};
    for (auto [points, count, stage] : draws) {
        Lottery::Lottery(1, points, table);
        EXPECT_EQ(Lottery::LotteryCount(), count);
        EXPECT_EQ(Lottery::StageReceivedCount(), stage);
    }
}

TEST(FestivalLottery, SellsTicketsAndGivesPrizesForDrawsAndStages)
{
    Festival game;
    game.Row<LotteryData>(1).stageOutput = {1, 40103, 1, 5, 40103, 1};
    const auto &one = game.Row<LotteryPriceData>(1), &two = game.Row<LotteryPriceData>(2);
    game.Row<LotteryPriceData>(2).costGem = one.costGem;
    PlayerData::SetCurrentGem(100);
    game.Show(UIDef::MajorFestivalsLotteryUI);
    int32_t tickets = MajorFestivalsLotteryModel::TicketMount();
    size_t balls = TrophyBallMgr::BaseCampTrophyBallList().size();
    game.Tap("MajorFestivalsLotteryUI/buyTicketButton");
    game.Step(1);
    for (const char* pack : {"One", "Two"}) {
        for (int tap = 0; tap < 2; tap++) game.driver->Tap(Format("MajorFestivalsLotteryUI/buy{0}Button", pack));
        game.Step(0.5);
        game.Tap("getObjectUI/confirmButton");
    }
    EXPECT_EQ(MajorFestivalsLotteryModel::TicketMount(), tickets + one.num + two.num);
    EXPECT_EQ(PlayerData::CurrentGem(), 100 - 2 * one.costGem);
    game.Tap("MajorFestivalsLotteryUI/buyThreeButton");
    EXPECT_TRUE(UIMgr::IsOpen(UIDef::CurrencyNotEnoughUI)) << "no offer of gems to a player who has too few";
    UIMgr::HideUI(UIDef::CurrencyNotEnoughUI);
    game.Tap("MajorFestivalsLotteryUI/closeTicketButton");
    game.Tap("MajorFestivalsLotteryUI/lotteryOneButton");
    game.Step(0.5);
    EXPECT_EQ(TrophyBallMgr::BaseCampTrophyBallList().size(), balls + 2);
    game.Tap("MajorFestivalsLotteryUI/closeButton");
    EXPECT_FALSE(UIMgr::IsOpen(UIDef::MajorFestivalsLotteryUI));
    EXPECT_TRUE(game.Visible("getObjectUI/confirmButton")) << "a player who leaves early does not see what was won";
}

TEST(FestivalLottery, LetsThePlayerFindNewTicketsAfterMidnight)
{
    Festival game(Festival::fifthOfJanuary + Festival::day - 1);
    CheckActivityModel::Requset_CheckActivityData();
    MapObject& tree = *MapMgr::CreateMapObject(20201);
    const int32_t ofOneDay = MajorFestivalsLotteryModel::RemainMount();
    MajorFestivalsLotteryModel::RequestGetTicket(tree, ofOneDay);
    game.Step(0.1);
    EXPECT_EQ(MajorFestivalsLotteryModel::RemainMount(), 0);
    game.Step(27);
    EXPECT_EQ(MajorFestivalsLotteryModel::RemainMount(), ofOneDay);
}

TEST(FestivalLottery, SellsTicketsThoughTheFestivalHasJustEndedAtTheServer)
{
    Festival game(Festival::fifthOfJanuary + 10 * Festival::day - 20);
    PlayerData::SetCurrentGem(100);
    game.Show(UIDef::MajorFestivalsLotteryUI);
    game.server.SetClock(game.server.Now() + 20'000);
    game.Tap("MajorFestivalsLotteryUI/buyTicketButton");
    game.Tap("MajorFestivalsLotteryUI/buyOneButton");
    game.Step(0.5);
    EXPECT_LT(PlayerData::CurrentGem(), 100);
    EXPECT_EQ(NetAPI::ErrorText(), "") << "the server has thrown the player out";
}

TEST(GloryPass, UnclaimedRewardsComeByLetterWhenTheFestivalIsOver)
{
    Festival game;
    game.EnterIsland();
    game.CollectLights(10);
    game.Step(4);
    game.GoHome();
    game.server.SetClock(game.server.Now() + 11 * Festival::day * 1000);
    for (int visit = 0; visit < 2; visit++) {  // the second login must not bring the letter again
        MonthlyActivityModel::LoadGameDataFromServer();
        MailModel::RequestMailList();
        game.Step(0.1);
        const auto& letters = MailModel::MailDataList();
        auto letter = std::ranges::find_if(
            letters, [](const MailData& one) { return one.HasRewardsToTake() && one.rewardList.size() == 5; });
        ASSERT_NE(letter, letters.end());
        EXPECT_EQ(letters.size(), 2u) << "there are more letters than the welcome and the rewards";
    }
}

TEST(GloryPass, BoughtLevelsEndAtTheLast)
{
    Festival game;
    Model::SetFestivalsLevel(Model::MaxLevel() - 2);
    game.Step(4);
    PlayerData::SetCurrentGem(300);
    game.Show(UIDef::MajorFestivalsLevelUpUI);
    GameProto::Large_festival_event_common_response yes;
    yes.set_status(GameProto::LARGE_FESTIVAL_EVENT_STATUS_SUCCESS);
    game.server.Reply(yes);
    game.Tap("MajorFestivalsLevelUpUI/trans_2/BuyButton");
    game.Step(1);
    EXPECT_LT(PlayerData::CurrentGem(), 300);
    EXPECT_EQ(Model::FestivalsLevel(), Model::MaxLevel());
    EXPECT_FALSE(UIMgr::IsOpen(UIDef::MajorFestivalsLevelUpUI));

    for (int32_t gems : {300, 0}) {
        PlayerData::SetCurrentGem(gems);
        game.Show(UIDef::MajorFestivalsLevelUpUI);  // as if a pass had brought the last level meanwhile
        game.Tap("MajorFestivalsLevelUpUI/trans_0/BuyButton");
        game.Step(1);
        EXPECT_EQ(PlayerData::CurrentGem(), gems) << "the player has paid for a level that does not exist";
        EXPECT_FALSE(UIMgr::IsOpen(UIDef::ShopUI)) << "the player is to buy gems for a level that does not exist";
        EXPECT_FALSE(UIMgr::IsOpen(UIDef::MajorFestivalsLevelUpUI));
    }
}

TEST(GloryPass, SellsNoLevelToATapMeantForItsCelebration)
{
    Festival game;
    game.Step(4);
    PlayerData::SetCurrentGem(300);
    game.Show(UIDef::MajorFestivalsLevelUpUI);
    const int32_t before = Model::FestivalsLevel();
    const engine::Vec2 offer = game.driver->PlaceOf("MajorFestivalsLevelUpUI/trans_0/BuyButton");
    auto buy = [&] {
        GameProto::Large_festival_event_common_response yes;
        yes.set_status(GameProto::LARGE_FESTIVAL_EVENT_STATUS_SUCCESS);
        game.server.Reply(yes);
        game.driver->Tap(offer);
        game.Step(1);
    };
    buy();
    ASSERT_TRUE(UIMgr::IsOpen(UIDef::MajorFestivalPopUpsUI));
    for (int tenth = 0; tenth < 50 && UIMgr::IsOpen(UIDef::MajorFestivalPopUpsUI); tenth++) game.Step(0.1);
    buy();
    EXPECT_EQ(Model::FestivalsLevel(), before + 1) << "the celebration had only just closed by itself";
    buy();
    EXPECT_EQ(Model::FestivalsLevel(), before + 2);
}

TEST(GloryPass, CelebratesItsLevelsWhenItsWindowIsGone)
{
    Festival game;
    AntiAddictionMgr::Initialize(true, true);
    game.Show(UIDef::MajorFestivalActivateGloryUI);
    game.Tap("MajorFestivalActivateGloryUI/advancedActivateButton");
    EXPECT_TRUE(game.Until([] { return UIMgr::IsOpen(UIDef::MajorFestivalPopUpsUI); }));
    EXPECT_FALSE(UIMgr::IsOpen(UIDef::MajorFestivalActivateGloryUI));
}

TEST(GloryPass, CelebratesItsLevelsOnceAfterTheRewards)
{
    Festival game;
    CommonObjectMgr::GetObjectCtrl()->ShowUI({{.id = 1, .count = 50}});
    for (int32_t level : {2, 3}) Model::SetFestivalsLevel(level);
    game.Step(3);
    EXPECT_FALSE(UIMgr::IsOpen(UIDef::MajorFestivalPopUpsUI));
    game.driver->Tap("getObjectUI/confirmButton");
    game.Step(0.5);
    EXPECT_TRUE(UIMgr::IsOpen(UIDef::MajorFestivalPopUpsUI));
    game.Step(2);
    EXPECT_FALSE(UIMgr::IsOpen(UIDef::MajorFestivalPopUpsUI)) << "both levels are celebrated";
}

TEST(GloryPass, IsGoodForItsFestivalThoughTheReceiptComesAfterwards)
{
    for (int64_t days : {11, 31}) {  // after 11 days no festival is on, after 31 the next one
        Festival game;
        game.EnterIsland();
        game.CollectLights(10);
        game.Step(4);
        std::string receipt;
        engine::Http::UseScript([&](const engine::HttpRequest& request) {
            receipt = request.body;
            return engine::HttpAnswer{.error = "no way"};
        });
        AntiAddictionMgr::Initialize(true, true);
        MajorFestivalGloryModel::RequestServer_ActivateMajorGlory(1);
        game.Step(1);
        game.GoHome();
        game.server.SetClock(game.server.Now() + days * Festival::day * 1000);
        MonthlyActivityModel::LoadGameDataFromServer();
        MailModel::RequestMailList();
        game.Step(0.1);
        const size_t letters = MailModel::MailDataList().size();
        MajorFestivalGloryModel::RequestServer_ActivateMajorGlory(2);  // goes on with the payment of the first pass
        game.Step(1);
        game.server.TakeReceipt(receipt);
        MailModel::RequestMailList();
        game.Step(0.1);
        EXPECT_EQ(MailModel::MailDataList().size(), letters + 1) << "no letter with the rewards of the pass";
        MailModel::RequestMailList();
        game.Step(0.1);
        EXPECT_EQ(MailModel::MailDataList().size(), letters + 1);
        EXPECT_FALSE(MajorFestivalGloryModel::GloryPlayer());
    }
}
