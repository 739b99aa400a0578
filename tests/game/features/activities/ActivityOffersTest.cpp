#include <network.pb.h>

#include "game/core/Deeds.h"
#include "game/features/activities/ActivityKind.h"
#include "game/features/activities/ActivityTaskUI.h"
#include "game/features/activities/AllActivityUICtrl.h"
#include "game/features/activities/ExchangeActivityUIModel.h"
#include "game/features/shop/ActivityTagComponent.h"
#include "game/map/entities/MapObject.h"
#include "game/map/loot/TrophyBallMgr.h"
#include "game/map/records/ObjectReport.h"
#include "game/purse/BackpackModel.h"
#include "game/purse/ComUtil.h"
#include "game/purse/PlayerModel.h"
#include "game/purse/ShopWindow.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/MapRows.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "server/Purse.h"
#include "tests/AskServer.h"
#include "tests/game/features/activities/IslandOnDay.h"
#include "tests/game/map/ServerCopy.h"

using namespace GameProto;
using Model = ActivityTaskUIModel;
using Exchange = ExchangeActivityUIModel;
using Page = AllActivityUICtrl::ContentType;

namespace {

constexpr int allAtOnce = 30;

// A player with the same currencies in the client and at the server.
struct Buyer : IslandOnDay {
    explicit Buyer(int day = allAtOnce) : IslandOnDay(day)
    {
        const Essential_data held = Saved().essential_data();
        PlayerData::SetCurrentGold(int32_t(held.coin()));
        PlayerData::SetCurrentStone(int32_t(held.stone()));
        PlayerData::SetCurrentGem(int32_t(held.diamond()));
        // The land for sale is still locked, else its offer would leave the list.
        Row<MapUnlockData>(502).area = {4, 0};
        snapshot.map.playerDataList.back().sealLockId = 101;
        Build();
    }
    Login_data Saved() { return GameAtTheServer(server); }
};

Model::Activity Find(ACTIVITY_TYPE type)
{
    if (type == ACTIVITY_MARKET) return Model::MarketActivityData();
    for (const Model::Activity& activity : Model::UntimedActivityData()) {
        if (activity->data->activity_type() == type) return activity;
    }
    return nullptr;
}

}  // namespace

TEST(ActivityOffers, ClientAndServerBookWhatWasBought)
{
    for (int number = ACTIVITY_TYPE_MIN; number <= ACTIVITY_TYPE_MAX; number++) {
        const auto type = ACTIVITY_TYPE(number);
        if (!ActivityKind::Of(type).buy) continue;
        SCOPED_TRACE(ACTIVITY_TYPE_Name(type));
        Buyer game;
        Model::Activity activity = Find(type);
        ASSERT_TRUE(activity) << "the calendar has none on the 30th of January";
        const int32_t id = activity->Id();
        const ActivityOffer offer = Exchange::Offers(*activity).at(0);
        const int32_t before = ComUtil::GetDirectModificationDataCount(offer.price.rewardID);
        size_t balls = TrophyBallMgr::BaseCampTrophyBallList().size();

        EXPECT_TRUE(Exchange::RequestBuyItem(id, 0, offer));
        EXPECT_FALSE(Exchange::RequestBuyItem(id, 0, offer)) << "the offer was bought again before the first answer";
        game.Step(0.1);
        const int32_t left = before - offer.price.rewardCount;
        EXPECT_EQ(ComUtil::GetDirectModificationDataCount(offer.price.rewardID), left);
        EXPECT_EQ(purse::Held(game.Saved(), offer.price.rewardID), uint64_t(left));
        EXPECT_EQ(TrophyBallMgr::BaseCampTrophyBallList().size(), balls + 1);
        // An activity whose offers are used up has left the list.
        activity = Model::GetOneActivity(id);
        EXPECT_EQ(activity ? Exchange::Offers(*activity).at(0).bought : offer.total, 1);
    }
}

TEST(ActivityOffers, CanStillBeBoughtWhenTheyHaveJustEndedAtTheServer)
{
    constexpr int anotherFollows = 8;  // an activity of the same kind begins on the 9th
    for (auto [type, day] : {std::pair(ACTIVITY_MARKET, allAtOnce),
                             {ACTIVITY_DIAMOND_EXCHANGE, allAtOnce},
                             {ACTIVITY_BASIC_DATA_EXCHANGE, allAtOnce},
                             {ACTIVITY_DIAMOND_EXCHANGE, anotherFollows}}) {
        SCOPED_TRACE(ACTIVITY_TYPE_Name(type));
        Buyer game(day);
        game.server.SetClock(game.server.Now() + 86400'000);
        const Model::Activity activity = Find(type);
        EXPECT_TRUE(Exchange::RequestBuyItem(activity->Id(), 0, Exchange::Offers(*activity).at(0)));
        game.Step(0.1);
        EXPECT_EQ(NetAPI::ErrorText(), "") << "the server has thrown the player out";
        EXPECT_EQ(TrophyBallMgr::BaseCampTrophyBallList().size(), 1u);
    }
}

TEST(ActivityOffers, EachOpensAPageOnWhichThereIsSomethingToTap)
{
    Buyer game;
    ASSERT_GE(Model::UntimedActivityData().size(), 8u);
    for (const Model::Activity& activity : Model::UntimedActivityData()) {
        AllActivityUICtrl::OpenActivity(activity->Id());
        game.Step(0.5);
        const auto* page = UIMgr::GetUI<AllActivityUICtrl>(UIDef::AllActivityUI)->activityTaskContent;
        const auto buttons = page->activityPanel->node->GetAllWithin<Button>(Node::Hidden::Skip);
        EXPECT_FALSE(buttons.empty()) << activity->data->name_cn();
        EXPECT_EQ(game.Text("AllActivityUI/activityTitle"), activity->data->name_cn());
    }
}

TEST(ActivityOffers, OfLandLeaveTheListWhenThatLandIsOpenButNotWithTheIsland)
{
    Buyer game;
    game.Step(0.1);  // the server lists the offers again after each build of the island
    MapMgr::ClearMap();
    GlobalVariable::SetGameState(GameState::ChooseLevelMode);
    game.Show("AllActivityUI");
    EXPECT_TRUE(Find(ACTIVITY_BUY_RECHARGE_AREA));

    UIMgr::HideUI(UIDef::AllActivityUI);
    GlobalVariable::SetGameState(GameState::MainSceneMode);
    game.snapshot.map.playerDataList.back().sealLockId = 0;
    game.Build();
    game.Step(0.1);
    EXPECT_FALSE(Find(ACTIVITY_BUY_RECHARGE_AREA));
}

TEST(ActivityOffers, OfLandLeaveTheOpenListWhenThatLandOpens)
{
    Buyer game;
    game.Step(0.1);
    AllActivityUICtrl::OpenActivity(Find(ACTIVITY_BUY_RECHARGE_AREA)->Id());
    game.Step(0.5);
    const std::string sold = game.Text("AllActivityUI/activityTitle");
    MapMgr::UnlockHighEndArea(502);
    game.Step(1);
    EXPECT_NE(game.Text("AllActivityUI/activityTitle"), sold);
}

TEST(ActivityOffers, FullStorehousesTakeWhatWasPaidFor)
{
    Buyer game(9);
    const Model::Activity builder = Find(ACTIVITY_BASIC_DATA_EXCHANGE);
    const ActivityOffer offer = Exchange::Offers(*builder).at(0);
    ASSERT_EQ(offer.goods, (std::vector<CommonRewardData>{{MATERIAL_STONE, 500}}));
    const int32_t stone = PlayerData::CurrentStone();
    PlayerData::SetStoneCeiling(stone);
    Exchange::RequestBuyItem(builder->Id(), 0, offer);
    game.Step(0.1);
    EXPECT_EQ(PlayerData::CurrentStone(), stone + 500);
    EXPECT_EQ(game.Saved().essential_data().stone(), uint64_t(stone + 500));
}

TEST(ActivityOffers, NobodySpendsTheSameGoldTwice)
{
    Buyer game;
    const int32_t id = Model::MarketActivityData()->Id();
    const std::vector<ActivityOffer> offers = Exchange::Offers(*Model::MarketActivityData());
    PlayerData::SetCurrentGold(2 * offers[0].price.rewardCount - 1);
    EXPECT_TRUE(Exchange::RequestBuyItem(id, 0, offers[0]));
    EXPECT_EQ(PlayerData::CurrentGold(), offers[0].price.rewardCount - 1)
        << "other shops could still take the spent gold";
    EXPECT_FALSE(Exchange::RequestBuyItem(id, 1, offers[1]));
    EXPECT_TRUE(Exchange::RequestBuyItem(id, 3, offers[3])) << "an offer for stone was refused for lack of gold";
}

TEST(ActivityOffers, ARefusalTakesNothing)
{
    Buyer game;
    const int32_t id = Model::MarketActivityData()->Id(), gold = PlayerData::CurrentGold();
    const ActivityOffer offer = Exchange::Offers(*Model::MarketActivityData()).at(0);
    Act_activity_data_response refusal;
    refusal.set_type(RECEIVE_ACTIVITY_RESPONSE_ERROR);
    game.server.Reply(refusal);
    EXPECT_TRUE(Exchange::RequestBuyItem(id, 0, offer));
    game.Step(0.1);
    EXPECT_EQ(PlayerData::CurrentGold(), gold);
    EXPECT_FALSE(Exchange::IsExistActivity(id, 0));
    EXPECT_TRUE(Exchange::RequestBuyItem(id, 0, offer)) << "a refusal prevents the next purchase";
}

TEST(ActivityOffers, AnOfferThatReplacedTheOneShownIsNotBought)
{
    Buyer game;
    const Model::Activity market = Model::MarketActivityData();
    const ActivityOffer seen = Exchange::Offers(*market).at(0);
    auto stock = market->Payload<Activity_market_data>();
    stock.mutable_item_data_list()->SwapElements(0, 1);
    Activity_base_data record = *market->data;
    record.mutable_any_data()->PackFrom(stock);
    Model::CheckActivityReplyData(record);
    EXPECT_FALSE(Exchange::RequestBuyItem(market->Id(), 0, seen));
    EXPECT_TRUE(Exchange::RequestBuyItem(market->Id(), 1, seen));
}

TEST(ActivityOffers, MarketAndWheelOpenFromTheirCards)
{
    Buyer game;
    const std::string page = "AllActivityUI/consumptionActivityContent/";
    AllActivityUICtrl::Open(Page::ConsumptionActivity);
    game.Step(1);
    EXPECT_TRUE(game.Visible(page + "rouletteActivityUI")) << "the wheel waits for a tap on its card";
    game.Tap(page + "row_0/enterButton");
    game.Step(1);
    for (auto [card, panel] : {std::pair("row_0/", "rouletteActivityUI"), {"row_1/", "marketActivityUI"}}) {
        EXPECT_FALSE(game.Visible(page + panel));
        game.Tap(page + card + "choiceButton");
        game.Step(1);
        Model::SendServerToGetAllActivityData();  // as the game does when the connection is back
        game.Step(0.5);
        EXPECT_TRUE(game.Visible(page + panel));
        game.Picture(std::string("Activity_") + panel);
        game.Tap(page + card + "enterButton");
        game.Step(1);
        EXPECT_FALSE(game.Visible(page + panel));
    }
    game.Tap(page + "row_1/enterButton");
    game.Step(1);
    game.driver->Press(engine::Key::Escape);
    game.Step(1);
    EXPECT_TRUE(game.Visible(page + "row_1/choiceButton"));
    game.Tap(page + "row_1/enterButton");
    game.Step(1);
    const int32_t gold = PlayerData::CurrentGold();
    game.Tap(page + "marketActivityUI/row_0/buyButton");
    game.Tap("MapObjectMsgUI/buy_0");
    game.Step(0.5);
    EXPECT_EQ(PlayerData::CurrentGold(), gold - 180);
    EXPECT_TRUE(game.Visible("getObjectUI"));
    for (int quick = 0; quick < 3; quick++) {  // leaves the reward, the market and the window
        game.driver->Press(engine::Key::Escape);
        game.Step(0.2);
    }
    EXPECT_FALSE(UIMgr::IsOpen(UIDef::AllActivityUI));
}

TEST(ActivityOffers, ACardThatWidensWhileTheWindowClosesCanBeFoldedTheNextTime)
{
    Buyer game;
    const std::string page = "AllActivityUI/consumptionActivityContent/";
    AllActivityUICtrl::Open(Page::ConsumptionActivity);
    game.Step(0.3);
    UIMgr::HideUI(UIDef::AllActivityUI);
    AllActivityUICtrl::Open(Page::ConsumptionActivity);
    game.Step(1);
    game.Tap(page + "row_0/enterButton");
    game.Step(1);
    EXPECT_TRUE(game.Visible(page + "row_0/choiceButton"));
}

TEST(ActivityOffers, AMarketThatEndsWhileItIsOpenClosesAndLeavesTheOtherCards)
{
    Buyer game;
    const std::string page = "AllActivityUI/consumptionActivityContent/";
    AllActivityUICtrl::Open(Page::ConsumptionActivity);
    game.Step(1);
    game.Tap(page + "row_0/enterButton");
    game.Step(1);
    game.Tap(page + "row_1/choiceButton");
    game.Step(1);
    Activity_base_data over = *Model::MarketActivityData()->data;
    over.set_end_time(1);
    Model::CheckActivityReplyData(over);
    EXPECT_FALSE(game.Visible(page + "row_1"));
    game.Tap(page + "row_0/choiceButton");
    game.Step(1);
    EXPECT_TRUE(game.Visible(page + "rouletteActivityUI"));
}

TEST(ActivityOffers, TheShopSellsForGoldAtOnceAndForGemsAfterAConfirmation)
{
    Buyer game;
    const int32_t gold = PlayerData::CurrentGold(), gems = PlayerData::CurrentGem();
    for (auto [owned, color] : {std::pair(180, 0xEA4583), {gold, 0xB3DD5A}}) {  // the price is 180
        PlayerData::SetCurrentGold(owned);
        ShopWindow::Open(ShopTag::ActivityShop);
        game.Step(0.5);
        auto* price = game.driver->Find("ShopUI/activityTagComponent/row_0/currentPrice")->Get<engine::Label>();
        EXPECT_EQ(price->GetColor(), engine::Color::Hex(uint32_t(color)));
    }
    game.Picture("Shop_market");
    for (int tap = 0; tap < 2; tap++) {
        game.driver->Tap("ShopUI/activityTagComponent/row_0/itemButton");
        game.Step(0.1);
    }
    EXPECT_EQ(PlayerData::CurrentGold(), gold - 180) << "a double tap did not buy exactly one";
    EXPECT_EQ(game.Text("thirdLevelTip"), L10NMgr::GetText(24300002));

    UIMgr::CurrentUI()
        ->node->GetWithin<ActivityTagComponent>()
        ->node->GetWithin<engine::ListView>()
        ->MoveToTargetPosition(5);
    game.Step(0.5);
    game.Tap("ShopUI/activityTagComponent/row_5/itemButton");
    EXPECT_EQ(PlayerData::CurrentGem(), gems);
    game.Tap("MapObjectMsgUI/buy_0");
    game.Step(0.1);
    EXPECT_EQ(PlayerData::CurrentGem(), gems - 22);
    EXPECT_EQ(game.Saved().essential_data().diamond(), uint64_t(gems - 22));
}

TEST(ActivityOffers, AnOfferForANewLevelIsBoughtOnce)
{
    Buyer game;
    const int32_t gems = PlayerData::CurrentGem();
    while (PlayerData::Level() < 6) PlayerData::SetCurrentExp(PlayerModel::NeededExp());
    ASSERT_TRUE(Model::GetOneActivity(6));
    AllActivityUICtrl::OpenActivity(6);
    game.Step(0.5);
    game.Picture("Activity_new_level");
    game.Tap("AllActivityUI/diamondExchangeActivity/diamondBuyButton");
    game.Step(0.5);
    EXPECT_FALSE(Model::GetOneActivity(6));
    EXPECT_EQ(PlayerData::CurrentGem(), gems - 12);
    const Login_data saved = game.Saved();
    EXPECT_EQ(saved.essential_data().diamond(), uint64_t(gems - 12));
    EXPECT_EQ(saved.game_data().camp_data().floating_size(), 1);
}

TEST(ActivityOffers, APressThatWasMeantForAnEndedOneBuysNothing)
{
    constexpr int firstCostsGems = 7;
    Buyer game(firstCostsGems);
    const int32_t gems = PlayerData::CurrentGem();
    AllActivityUICtrl::OpenActivity(Model::REDEEM_ACTIVITY_ID);
    game.Step(0.5);
    Model::Event_OneActivityTimeOver().Raise(0, ActivityUIType::UNTIMED);  // the first one takes the place
    game.driver->Tap("AllActivityUI/diamondExchangeActivity/diamondBuyButton");
    game.Step(0.5);
    EXPECT_EQ(PlayerData::CurrentGem(), gems);
}

TEST(ActivityOffers, AnEvolutionOfAnActivityIsOfferedOnce)
{
    Buyer game;
    int32_t place = 0;
    for (int32_t id : {50104, 50104, 50304, 50304, 50404}) {
        MapObject* dragon = MapMgr::CreateMapObject(id);
        dragon->node->SetWorldPosition(MapMgr::GetWorldPosByPointCenter({place++, 0}));
        ObjectReport report;
        report.Add(*dragon);
        report.Send(0);
    }
    BackpackModel::ChangeCount(DirectModificationDataID::EvolutionaryMaterial, 50);
    const int32_t id = Find(ACTIVITY_EVOLVE_MONSTER)->Id();
    AllActivityUICtrl::OpenActivity(id);
    game.Step(0.5);
    game.Tap("AllActivityUI/highPurificationActivity/row_0/envolveButton");
    game.Picture("Activity_evolving");
    game.Tap("EvolutionActivityUI/EnvloveButton");
    game.Step(2);
    EXPECT_EQ(TrophyBallMgr::BaseCampTrophyBallList().size(), 1u);
    EXPECT_EQ(Find(ACTIVITY_EVOLVE_MONSTER)->Payload<Activity_Evolve_Monster_list_data>().list(0).count(), 1u);
    EXPECT_FALSE(UIMgr::IsOpen(UIDef::EvolutionActivityUI)) << "the window still offers the evolution that is used up";
    EXPECT_TRUE(game.Visible("AllActivityUI/highPurificationActivity/row_0/envolveNoReachText"));
    EXPECT_EQ(MonstersThatDifferAtTheServer(game.server), "");
}

TEST(ActivityOffers, APoolShowsWhatHasGathered)
{
    Buyer game;
    const Model::Activity pool = Find(ACTIVITY_PRIZE_POOL);
    Deeds::Tell({.what = Deed::MadeByMerge, .id = 20105, .count = 19});
    game.Step(0.1);
    AllActivityUICtrl::OpenActivity(pool->Id());
    game.Step(0.5);
    game.Tap("AllActivityUI/showCurrentRewardButton");
    game.Picture("Activity_pool_filled");
    EXPECT_EQ(game.Text("AllActivityUI/showItemBG/rewardMountText"), "x120");
    game.Tap("AllActivityUI/rewardPoolActivity/deslinkText");
    EXPECT_FALSE(game.Visible("AllActivityUI/showItemBG"));
}

TEST(ActivityOffers, Pictures)
{
    Buyer game;
    AllActivityUICtrl::Open(Page::ActivityTask);
    auto* window = UIMgr::GetUI<AllActivityUICtrl>(UIDef::AllActivityUI);
    ASSERT_TRUE(window);
    for (const Model::Activity& activity : Model::UntimedActivityData()) {
        AllActivityUICtrl::OpenActivity(activity->Id());
        game.Step(1);
        game.Picture(engine::Format("Activity_{0}", int(activity->data->activity_type())));
    }
    window->RefreshUI(Page::ConsumptionActivity, false);
    game.Step(1);
    game.Tap("AllActivityUI/consumptionActivityContent/row_0/enterButton");
    game.Step(1);
    game.Picture("Activity_residents");
}
