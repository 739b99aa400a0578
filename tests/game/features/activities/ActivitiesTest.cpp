#include <network.pb.h>

#include "game/boot/LoadGameDataMgr.h"
#include "game/core/Deeds.h"
#include "game/core/PlayerData.h"
#include "game/core/TimerMgr.h"
#include "game/features/activities/ActivityKind.h"
#include "game/features/activities/ActivityTaskUIModel.h"
#include "game/features/activities/AllActivityUICtrl.h"
#include "game/map/loot/TrophyBallMgr.h"
#include "game/native/ZendraNativeCallGame.h"
#include "game/net/NetAPI.h"
#include "game/purse/ComUtil.h"
#include "game/purse/PaidRequest.h"
#include "game/purse/PlayerModel.h"
#include "game/tables/CommonRows.h"
#include "game/tables/PlayerRows.h"
#include "game/tables/ShopRows.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "server/Calendar.h"
#include "tests/game/features/activities/IslandOnDay.h"
#include "tests/game/map/ServerCopy.h"
#include "tests/TestLog.h"

using namespace GameProto;
using Model = ActivityTaskUIModel;

namespace {

// The island as the server keeps it, on a day with activities of all kinds.
struct IslandAtTheServer : TestGame {
    IslandAtTheServer()
    {
        server.Now = [] { return int64_t(1798761600 + 29 * 86400) * 1000; };
        NetAPI::RequestTimeStamp([] {});
        LoadGameDataMgr::InitFromGameServer();
        Step(0.1);
        MapMgr::OpenBaseCamp();
        while (MapMgr::IsMapInitialzeLoading()) Step(0.1);
        AntiAddictionMgr::Initialize(true, true);
        Step(1);
    }
};

std::vector<int> Kinds(const std::vector<Model::Activity>& list)
{
    std::vector<int> kinds;
    for (const Model::Activity& activity : list) kinds.push_back(activity->data->activity_type());
    return kinds;
}

Model::Activity Find(ACTIVITY_TYPE type)
{
    for (const Model::Activity& activity : Model::UntimedActivityData()) {
        if (activity->data->activity_type() == type) return activity;
    }
    return nullptr;
}

// What something costs elsewhere, in gold: 100 gold or stone are worth a gem. Things that no shop sells are worth three
// of the level below.
double WorthOf(int32_t id)
{
    using ID = DirectModificationDataID;
    if (id == ID::Gold || id == ID::Stone) return 1;
    if (id == ID::Gem) return 100;
    const VariableData* currency = TableDataMgr::GetSingleVariableData(id);
    if (currency && !currency->price.empty()) return 100.0 * currency->price.at(0) / currency->lootNum.at(0);
    for (const ShopData* goods : TableDataMgr::GetAllShopDatas()) {
        constexpr int32_t ofChapters = 1;
        if (goods->type != ofChapters && goods->index == id) return goods->price * WorthOf(goods->currency);
    }
    for (const RandomShopData* goods : TableDataMgr::GetAllRandomShopDatas()) {
        if (goods->index != engine::ToText(id)) continue;
        return double(goods->originalPrice) / goods->number * WorthOf(goods->currency);
    }
    const bool hasLevelBelow = !currency && id % 10 != 1;
    EXPECT_TRUE(hasLevelBelow) << id << " has a price neither in the shops nor in VariableDataTable";
    return hasLevelBelow ? 3 * WorthOf(id - 1) : 0;
}

double WorthOfAll(const std::vector<CommonRewardData>& goods)
{
    double worth = 0;
    for (const CommonRewardData& one : goods) worth += one.rewardCount * WorthOf(one.rewardID);
    return worth;
}

}  // namespace

TEST(Activities, EachStandsOnItsPageAndGiftCodesComeLast)
{
    IslandOnDay game(7);
    EXPECT_EQ(Kinds(Model::ResidentActivityData()), std::vector<int>{ACTIVITY_MARKET});
    EXPECT_EQ(Kinds(Model::UntimedActivityData()), (std::vector<int>{ACTIVITY_DIAMOND_EXCHANGE, ACTIVITY_OUTSIDE}));
    EXPECT_TRUE(Model::ShowLottryRedDot());
    Model::MarkResidentsSeen();
    EXPECT_FALSE(Model::ShowLottryRedDot());
}

TEST(Activities, MarketAndWheelHaveANewRedDotEachDay)
{
    IslandOnDay game(17);
    auto load = [&game] {
        Model::SendServerToGetAllActivityData();  // as after midnight, and after each break
        game.Step(0.1);
    };
    Model::MarkResidentsSeen();  // the wheel begins on the 18th
    for (int day : {18, 19}) {
        game.server.SetClock(game.server.Now() + 86400 * 1000);
        NetAPI::RequestTimeStamp([] {});
        game.Step(0.1);
        load();
        EXPECT_TRUE(Model::ShowLottryRedDot()) << day;
        Model::MarkResidentsSeen();
        load();
        EXPECT_FALSE(Model::ShowLottryRedDot()) << day;
    }
}

TEST(Activities, WhatRunsOutOfTimeLeavesTheList)
{
    IslandOnDay game(8);
    int32_t left = 0;
    game.server.Reply([] {
        Get_all_activity_data_response reply;
        reply.set_status(GAME_COMMON_STATUS_SUCCESS);
        for (uint32_t id : {31301u, 31302u}) {
            Activity_base_data& offer = *reply.add_data();
            offer.set_only_id(id);
            offer.set_activity_type(ACTIVITY_BUY_ITEM);
            offer.set_end_time(uint64_t(TimerMgr::GetSeconds()) + id - 31300);
        }
        return reply;
    }());
    Model::SendServerToGetAllActivityData();
    Model::Event_OneActivityTimeOver().Add([&](int32_t id, ActivityUIType) { left = id; });
    game.Step(0.1);
    EXPECT_EQ(Model::GetActivityShowMount(), 2);
    game.Step(1.2);
    EXPECT_EQ(left, 31301);
    EXPECT_FALSE(Model::GetOneActivity(31301));
    EXPECT_TRUE(Model::GetOneActivity(31302));
}

TEST(Activities, AMarketIsRestockedOnTimeAndCloses)
{
    IslandOnDay game(8);
    Activity_base_data market;
    market.set_only_id(31301);
    market.set_activity_type(ACTIVITY_MARKET);
    market.set_end_time(uint64_t(TimerMgr::GetSeconds()) + 20);
    market.set_refresh_time(uint32_t(TimerMgr::GetSeconds()) + 60);
    Activity_market_data goods;
    goods.set_reset_time(uint32_t(TimerMgr::GetSeconds()) + 2);
    market.mutable_any_data()->PackFrom(goods);
    Get_all_activity_data_response all;
    all.set_status(GAME_COMMON_STATUS_SUCCESS);
    *all.add_data() = market;
    game.server.Reply(all);
    Model::SendServerToGetAllActivityData();
    game.Step(0.1);
    ASSERT_TRUE(Model::MarketActivityData());

    Get_single_activity_data_response filled;
    goods.add_item_data_list();
    market.mutable_any_data()->PackFrom(goods);
    *filled.mutable_data() = market;
    game.server.Reply(filled);
    game.Step(12);  // each client asks up to 10 seconds late, so that not all ask at once
    ASSERT_TRUE(Model::MarketActivityData());
    EXPECT_EQ(Model::MarketActivityData()->Payload<Activity_market_data>().item_data_list_size(), 1);
    EXPECT_TRUE(Model::ShowLottryRedDot());
    game.Step(10);
    EXPECT_FALSE(Model::MarketActivityData());
    EXPECT_FALSE(Model::ShowLottryRedDot()) << "the red dot leads to an empty page";
}

TEST(Activities, APoolFillsByPlayingAndGivesAllItsSharesForMoney)
{
    IslandOnDay game(31 + 13);  // the 13th of February; in this month merges fill the pool
    Model::Activity pool = Find(ACTIVITY_PRIZE_POOL);
    ASSERT_TRUE(pool);
    Deeds::Tell({.what = Deed::MadeByMerge, .id = 20105, .count = 19});
    Deeds::Tell({.what = Deed::MadeByMerge, .id = 20104, .count = 45});
    game.Step(0.1);
    EXPECT_EQ(pool->data->prizepool_data().finish_count(), 2u);
    EXPECT_EQ(pool->data->count(), 5u);

    int32_t gems = PlayerData::CurrentGem();
    Model::Event_RechargeOneActivity(*pool);
    game.Step(5);
    EXPECT_EQ(PlayerData::CurrentGem(), gems + 120);
    EXPECT_EQ(TrophyBallMgr::BaseCampTrophyBallList().back().object_list.size(), 4u);
    EXPECT_EQ(pool->data->prizepool_data().finish_count(), 0u);
    EXPECT_EQ(pool->data->count(), 5u) << "what was gathered for the next share has changed";
}

TEST(Activities, APoolForGemsCountsNoRefund)
{
    IslandOnDay game(8);
    Model::Activity pool = Find(ACTIVITY_PRIZE_POOL);
    ASSERT_TRUE(pool);
    PaidRequest::GiveBack({DirectModificationDataID::Gem, 10});
    PlayerData::SetCurrentGem(PlayerData::CurrentGem() + 10);
    game.Step(0.1);
    EXPECT_EQ(pool->data->prizepool_data().finish_count(), 1u);
}

TEST(Activities, AreKnownInTheChapterInWhichTheGameStarts)
{
    IslandOnDay game(8);
    while (PlayerData::Level() < 6) PlayerData::SetCurrentExp(PlayerModel::NeededExp());
    auto enter = [&game](GameState place) {
        GlobalVariable::SetGameState(place);
        MapMgr::Event_MapInitialzeLoadFinish().Raise();
        game.Step(0.5);
    };
    Model::Init();                                       // at the login
    ZendraNativeCallGame::Call("GotoActivity", "9996");  // the link that has started the game
    enter(GameState::LevelModel);
    EXPECT_TRUE(Find(ACTIVITY_PRIZE_POOL)) << "the pool does not count the gems that the player finds here";
    EXPECT_FALSE(UIMgr::IsOpen(UIDef::AllActivityUI));
    enter(GameState::MainSceneMode);
    EXPECT_TRUE(UIMgr::IsOpen(UIDef::AllActivityUI)) << "the link is forgotten";
}

TEST(Activities, APaidOfferThatIsNotInTheListIsDelivered)
{
    IslandOnDay game(13);
    Get_single_activity_data_response reply;
    Activity_base_data& offer = *reply.mutable_data();
    offer.set_only_id(777);
    offer.set_activity_type(ACTIVITY_BUY_ITEM);
    offer.set_vip_exp(3);
    Common_item& gems = *offer.add_reward_data_list();
    gems.set_id(3);
    gems.set_count(50);
    game.server.Reply(reply);
    int32_t before = PlayerData::CurrentGem();
    Model::ActivityRechargeSuccess(777);
    game.Step(0.1);
    EXPECT_EQ(PlayerData::CurrentGem(), before + 50);
}

TEST(Activities, ANewLevelBringsItsOfferThoughTheDiskIsFull)
{
    IslandOnDay game(8);
    int32_t level = PlayerData::Level() + 1;
    game.Row<RoleExpData>(level) = {.id = level, .exp = 100, .rewardList = {50101, 3}, .showTime = 60};
    engine::Database other(engine::Files::Persistent(Format("{0}.db", PlayerData::UserID())));
    // Locks the database, so that the game cannot write, as on a full disk.
    engine::Database::Transaction writing(other);
    ExpectException("the offers for new levels");
    PlayerData::SetCurrentExp(PlayerModel::NeededExp());
    EXPECT_TRUE(Model::GetOneActivity(level));
}

TEST(Activities, TheTimeOfAnOfferForANewLevelBeginsAnewWithEachLogin)
{
    IslandOnDay game(8);
    int32_t level = PlayerData::Level() + 1;
    game.Row<RoleExpData>(level) = {
        .id = level, .exp = 100, .rewardList = {50101, 3}, .costGem = 30, .originalPrice = 10, .showTime = 60};
    PlayerData::SetCurrentExp(PlayerModel::NeededExp());
    auto offer = Model::GetOneActivity(level);
    ASSERT_TRUE(offer);
    EXPECT_EQ(offer->Payload<Activity_basic_exchange_data>().currency_count(), 10u);
    EXPECT_EQ(Model::UntimedActivityData().back()->Id(), Model::REDEEM_ACTIVITY_ID);

    EXPECT_TRUE(offer->showReDot);
    Model::MarkSeen(*offer);
    game.Step(40);
    Model::SaveActivityData();
    Model::Init();  // the next login
    Model::SendServerToGetAllActivityData();
    game.Step(10);
    offer = Model::GetOneActivity(level);
    ASSERT_TRUE(offer);
    EXPECT_FALSE(offer->showReDot);
    game.Step(45);
    EXPECT_TRUE(Model::GetOneActivity(level));
    Model::SendServerToGetAllActivityData();  // as after each return to the island
    game.Step(10);
    EXPECT_FALSE(Model::GetOneActivity(level));
    Model::SendServerToGetAllActivityData();
    game.Step(0.1);
    EXPECT_FALSE(Model::GetOneActivity(level));
}

TEST(Activities, TheWindowShowsWhatIsSoldForMoneyAndSellsIt)
{
    IslandOnDay game(8);
    Get_all_activity_data_response reply;
    reply.set_status(GAME_COMMON_STATUS_SUCCESS);
    for (uint32_t id : {31301u, 31302u}) {
        Activity_base_data& offer = *reply.add_data();
        offer.set_only_id(id);
        offer.set_activity_type(id == 31301 ? ACTIVITY_BUY_ITEM : ACTIVITY_BUY_MONSTER);
        offer.set_name_cn(id == 31301 ? "第一" : "第二");
        offer.set_des_cn("刚从邻居的岛上摘来。");
        offer.set_end_time(uint64_t(TimerMgr::GetSeconds()) + 5 * 3600);
        offer.set_recharge_code("43");
        offer.set_max_count(2);
        offer.set_vip_exp(60);
        offer.set_discount(0.25f);
        for (uint32_t reward : {3u, 50101u}) {
            offer.add_reward_data_list()->set_id(reward);
            offer.mutable_reward_data_list()->rbegin()->set_count(5);
        }
    }
    game.server.Reply(reply);
    Model::SendServerToGetAllActivityData();
    game.Step(0.1);
    AllActivityUICtrl::Open(AllActivityUICtrl::ContentType::ChapterChest);
    game.Step(0.5);
    EXPECT_FALSE(Model::HaveActivity());
    game.Tap("AllActivityUI/closeButton");
    game.Show("AllActivityUI");
    EXPECT_EQ(Model::GetActivityShowMount(), 2) << "offers count as seen, though the player has not tapped them";
    game.Tap("AllActivityUI/checkTab");
    EXPECT_TRUE(game.Visible("AllActivityUI/taskTab/redPoint")) << "nothing leads to the other offer";
    game.Tap("AllActivityUI/taskTab");
    EXPECT_FALSE(game.Visible("AllActivityUI/taskTab/redPoint"));
    EXPECT_EQ(game.Text("AllActivityUI/activityTitle"), "第一");
    EXPECT_EQ(game.Text("AllActivityUI/rechargeProgressText"), "0/2");
    EXPECT_EQ(game.Text("AllActivityUI/discountedPricesText"), "25%");
    game.Picture("AllActivityUI_offer");
    game.Tap("AllActivityUI/row_1/choiceButton");
    EXPECT_EQ(game.Text("AllActivityUI/activityTitle"), "第二");
    EXPECT_EQ(Model::GetActivityShowMount(), 1);

    game.Tap("AllActivityUI/closeButton");
    while (PlayerData::Level() < 6) PlayerData::SetCurrentExp(PlayerModel::NeededExp());
    ZendraNativeCallGame::Call("GotoActivity", "31302");
    game.Step(0.5);
    EXPECT_EQ(game.Text("AllActivityUI/activityTitle"), "第二") << "the link did not open the offer";
}

TEST(Activities, ClientAndServerGetWhatIsBoughtForMoney)
{
    IslandAtTheServer game;
    int32_t gems = PlayerData::CurrentGem();
    for (ACTIVITY_TYPE type :
         {ACTIVITY_BUY_ITEM, ACTIVITY_BUY_MONSTER, ACTIVITY_SELL_PACKAGED_MONSTER, ACTIVITY_BUY_RECHARGE_AREA}) {
        Model::Activity offer = Find(type);
        ASSERT_TRUE(offer) << type;
        Model::Event_RechargeOneActivity(*offer);
        game.Step(30);
        EXPECT_EQ(Find(type) != nullptr, type == ACTIVITY_BUY_ITEM)
            << "only the first offer can be bought twice; the others have to leave the list";
    }
    EXPECT_EQ(PlayerData::CurrentGem(), gems + 120);
    EXPECT_EQ(DifferenceAtTheServer(game.server), "");
}

TEST(Activities, AnOfferForANewLevelIsPaidWithGemsOnce)
{
    IslandAtTheServer game;
    int32_t level = PlayerData::Level() + 1, gems = PlayerData::CurrentGem();
    game.Row<RoleExpData>(level) = {
        .id = level, .exp = 100, .rewardList = {50101, 3}, .costGem = 30, .originalPrice = 10, .showTime = 60};
    PlayerData::SetCurrentExp(PlayerModel::NeededExp());
    game.Step(5);
    AllActivityUICtrl::OpenActivity(level);
    game.Step(0.5);
    game.Tap("AllActivityUI/diamondBuyButton");
    game.Step(1);
    EXPECT_FALSE(Model::GetOneActivity(level));
    EXPECT_EQ(PlayerData::CurrentGem(), gems - 10);
    EXPECT_EQ(DifferenceAtTheServer(game.server), "");
}

TEST(Activities, SaveAsMuchAsTheySay)
{
    TestGame game;
    auto check = [](const ActivityOffer& offer) {
        const double worth = WorthOfAll(offer.goods) / WorthOf(offer.price.rewardID);
        EXPECT_LT(offer.price.rewardCount, worth) << "the offer costs more than the shops ask";
        EXPECT_LE(offer.originalPrice, worth * 1.05) << "the crossed-out price is higher than in the shops";
    };
    for (const RoleExpData* level : TableDataMgr::GetAllRoleExpDatas()) {
        if (level->rewardList.empty()) continue;
        SCOPED_TRACE(Format("the offer for level {0}", level->id));
        ActivityOffer offer{.price = {DirectModificationDataID::Gem, level->originalPrice},
                            .originalPrice = level->costGem};
        for (const Item& item : ItemsOf(level->rewardList)) offer.goods.emplace_back(item.id, item.count);
        check(offer);
    }
    for (const auto& [name, event] : Calendar::Book().At("activities").Members()) {
        SCOPED_TRACE(name);
        Activity_base_data record;
        record.set_activity_type(ACTIVITY_TYPE(event.Get<int32_t>("activity_type")));
        const ActivityKind& kind = ActivityKind::Of(record.activity_type());
        if (kind.offers) {
            auto content = kind.payload();
            Calendar::Read(name, event.At("any_data"), *content);
            record.mutable_any_data()->PackFrom(*content);
            for (const ActivityOffer& offer : kind.offers(record)) check(offer);
        }
        if (!event.Find("discount")) continue;
        std::vector<CommonRewardData> goods;
        for (const engine::Json& one : event.At("reward_data_list").Elements()) {
            goods.emplace_back(one.Get<int32_t>("id"), one.Get<int32_t>("count"));
        }
        constexpr double goldForAYuan = 1000;
        const double saved = 1 - event.Get<double>("price_cn") * goldForAYuan / WorthOfAll(goods);
        EXPECT_LE(event.Get<double>("discount"), saved + 0.01);
    }
}
