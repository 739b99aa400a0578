#include <network.pb.h>

#include "engine/ui/VeliskWrapContent.h"
#include "game/boot/LoadGameDataMgr.h"
#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/features/vip/VIPModel.h"
#include "game/map/input/CameraGestureMgr.h"
#include "game/map/loot/TrophyBallMgr.h"
#include "game/net/NetAPI.h"
#include "game/purse/PlayerModel.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/PlayerRows.h"
#include "game/tables/ShopRows.h"
#include "game/ui/UIBase.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "tests/AskServer.h"
#include "tests/game/boot/Program.h"
#include "tests/game/map/SmallMap.h"

namespace {

constexpr int32_t egg = 50101, star = 10101;

TEST(VIP, GiftsOfTheServerArriveOnce)
{
    SmallMap game({"~~~", "~..", "~~~"});
    GameProto::Login_data reply;
    for (auto [id, count] : {std::pair(egg, 1), std::pair(star, 3)}) {
        GameProto::Common_item& item = *reply.mutable_vip_data()->mutable_reward_data()->add_list();
        item.set_id(uint32_t(id));
        item.set_count(uint32_t(count));
    }
    VIPModel::RegistrationEvent();
    game.server.Reply(reply);
    VIPModel::InitDataFromServer();
    game.Step(1);
    EXPECT_EQ(MapMgr::GetMapObjectEntityCountByID(egg), 1);
    EXPECT_EQ(MapMgr::GetMapObjectEntityCountByID(star), 1);
    EXPECT_EQ(MapMgr::GetBothMapObjectEntityByObjectType().size(), 1u)
        << "the gifts without room are not in one loot ball";
    EXPECT_EQ(GameAtTheServer(game.server).game_data().camp_data().floating_size(), 1);
    game.Build();
    EXPECT_EQ(MapMgr::GetMapObjectEntityCountByID(egg), 0) << "the gift appeared again when the map was rebuilt";
}

TEST(VIP, AnImpossibleNumberOfGiftsDoesNotStopTheGame)
{
    SmallMap game({"...", "...", "..."});
    GameProto::Login_data reply;
    GameProto::Common_item& item = *reply.mutable_vip_data()->mutable_reward_data()->add_list();
    item.set_id(egg);
    item.set_count(INT32_MAX);
    VIPModel::RegistrationEvent();
    game.server.Reply(reply);
    VIPModel::InitDataFromServer();
    game.Step(0.1);
    EXPECT_EQ(MapMgr::GetMapObjectEntityCountByID(egg), 9);
}

TEST(VIP, GiftsThatWaitForTheIslandAreNotGivenTwice)
{
    SmallMap game({"...", "...", "..."});
    GameProto::Login_data reply;
    GameProto::Common_item& item = *reply.mutable_vip_data()->mutable_reward_data()->add_list();
    item.set_id(egg);
    item.set_count(1);
    VIPModel::RegistrationEvent();
    GlobalVariable::SetGameState(GameState::ChooseLevelMode);
    game.server.Reply(reply);
    VIPModel::InitDataFromServer();
    game.Step(0.1);
    VIPModel::RegistrationEvent();  // the game is loaded anew, and the server has not answered its request yet
    GlobalVariable::SetGameState(GameState::MainSceneMode);
    game.Build();
    EXPECT_EQ(MapMgr::GetMapObjectEntityCountByID(egg), 0);
}

TEST(VIP, PrivilegesAreComparedWithLevelZero)
{
    TestGame game;
    game.Row<VIPData>(0) = {.id = 0, .apLimit = 30, .storeField = 4, .apRecoverTime = 3300};
    game.Row<VIPData>(1) = {.id = 1, .resourcesLimit = 500};
    game.Row<VIPData>(2) = {.id = 2,
                            .storeField = 5,
                            .apRecoverTime = 3000,
                            .sleepTimeReduceRate = 0.28f,
                            .resourcesLimit = 1000,
                            .eggsReward = {egg, 2},
                            .reward = {star}};
    game.Row<VIPData>(3) = {.id = 3};
    auto told = VIPModel::VIPPrivilegeDesList(2);
    std::vector<std::string> expected = {"VIP商店增加1件商品", "行动力恢复得更快", "龙的睡眠时间减少28%",
                                         "金币上限增加1500", "石料上限增加1500"};
    ASSERT_EQ(told.size(), expected.size());
    for (size_t i = 0; i < told.size(); i++) {
        EXPECT_EQ(told[i], engine::Format("<color=#914444FF>{0}.</color>{1}", i + 1, expected[i]));
    }
    EXPECT_EQ(VIPModel::VIPPrivilegeDesList(3).size(), 3u);
    auto gifts = VIPModel::VIPPrivilegeGiftList(2);
    ASSERT_EQ(gifts.size(), 1u);
    EXPECT_EQ(gifts[0].mount, 2);
}

// A small island after the login. The server has no goods for the VIP shop yet, so the game draws them.
struct Island : SmallMap {
    Island() : SmallMap({"....", "....", "...."})
    {
        PlayerData::SetGoldCeiling(5000);
        PlayerData::SetCurrentGold(2480);
        PlayerData::SetCurrentStone(480);
        PlayerData::SetCurrentGem(58);
        VIPModel::RegistrationEvent();
        LogIn();
    }
    void LogIn()
    {
        VIPModel::InitDataFromServer();
        Step(0.2);
    }
};

TEST(VIP, Pictures)
{
    Island game;
    game.Show("VIPUI");
    game.Picture("VIP_locked");
    game.Step(3);
    game.Picture("VIP_shop");
    PlayerData::SetTaskStar(30);
    VIPModel::RefreshVipData();
    VIPModel::RefreshVipData();
    game.Step(2);
    VIPModel::BuyVIPShopObject(0, *VIPModel::RefreshList()[0].data);
    PlayerData::SetVipScore(5000);
    game.Step(3);
    game.Picture("VIP_shop_later");
    PlayerData::SetCurrentGem(5000);
    while (VIPModel::RefreshAllMount() > 0) VIPModel::RefreshVipData();
    game.Step(0.5);
    game.Picture("VIP_exchanging");
    game.Step(2);
    game.Picture("VIP_excellent");
    game.Tap("VIPUI/morePrerogativButton");
    game.Step(1);
    game.Picture("VIP_privileges");
    UIMgr::HideAllUI();
    VIPModel::BuyVIPShopObject(1, *VIPModel::RefreshList()[1].data);
    game.Step(1);
    game.Picture("VIP_bought");
    UIMgr::ShowUI(UIDef::VIPLevelUpUI);
    game.Step(1.8);
    game.Picture("VIP_levelUp");
    game.Step(4);
    EXPECT_FALSE(UIMgr::IsOpen(UIDef::VIPLevelUpUI));
}

bool HasExcellent()
{
    return std::ranges::any_of(VIPModel::RefreshList(), [](const auto& place) { return place.data->price >= 7; });
}

TEST(VIP, NoGoodsAreDrawnBeforeTheServerHasSentTheShop)
{
    Island game;
    VIPModel::InitDataFromServer();
    EXPECT_FALSE(VIPModel::RefreshVipData()) << "goods were drawn that the server's answer will replace";
    game.Step(0.2);
    EXPECT_TRUE(VIPModel::RefreshVipData());
}

TEST(VIPShop, NewGoodsAreFreeEveryFourHoursAndCostGemsInBetween)
{
    Island game;
    PlayerData::SetCurrentGem(50);
    std::vector<int32_t> paid;
    for (int32_t before = 50; VIPModel::RefreshVipData(); before = PlayerData::CurrentGem()) {
        paid.push_back(before - PlayerData::CurrentGem());
    }
    EXPECT_EQ(paid, (std::vector{0, 5, 5, 5, 5, 5, 5, 10, 10}));
    int told = 0;
    VIPModel::Event_RefreshTimeChange().Add([&] { told++; });
    game.server.SetClock(game.server.Now() + (4 * 3600 + 20) * 1000);
    NetAPI::RequestTimeStamp([] {});
    game.Step(1.2);
    EXPECT_EQ(told, 1);
    EXPECT_TRUE(VIPModel::RefreshVipData());
    EXPECT_EQ(VIPModel::RefreshNeedDiamond(), 5);
}

TEST(VIPShop, TwoQuickTapsTakeOneRefresh)
{
    Island game;
    game.Show("VIPUI");
    game.Step(2);  // the first places unlock
    auto tap = [&](const char* button, float wait) {
        game.driver->Tap(button);
        game.Step(wait);
        return PlayerData::CurrentGem();
    };
    EXPECT_EQ(tap("VIPUI/freeRefreshButton", 0.2f), 58);
    EXPECT_EQ(tap("VIPUI/usingDiamondRefreshButton", 2), 58);
    EXPECT_EQ(tap("VIPUI/usingDiamondRefreshButton", 0), 53);
}

TEST(VIPShop, ASlowSecondPressTakesNoPaidRefresh)
{
    Island game;
    game.Show("VIPUI");
    game.Step(2);  // the first places unlock
    const int64_t gems = PlayerData::CurrentGem();
    game.driver->Tap("VIPUI/freeRefreshButton");
    game.Step(0.7);
    const engine::Vec2 place = game.driver->PlaceOf("VIPUI/usingDiamondRefreshButton");
    game.driver->Drag(place, place, 0.8);  // the goods have changed before the finger is lifted
    EXPECT_EQ(PlayerData::CurrentGem(), gems);
}

TEST(VIPShop, ShowsItsFirstGoodsAgainAfterNewPlacesHaveUnlocked)
{
    Island game;
    game.Show("VIPUI");
    auto* goods = UIMgr::CurrentUI()->node->FindBelow("shopList")->Get<engine::VeliskWrapContent>();
    game.Step(2);
    PlayerData::SetVipScore(5000);
    game.Step(0.5);
    EXPECT_GT(goods->ScrollView()->Position().x, 0.5f) << "the new places unlocked out of sight";
    game.Step(2);
    EXPECT_NEAR(goods->ScrollView()->Position().x, 0, 0.01f);

    goods->MoveToTargetPosition(6);
    UIMgr::HideUI(UIDef::VIPUI);
    game.Show("VIPUI");
    EXPECT_NEAR(goods->ScrollView()->Position().x, 0, 0.01f);
}

TEST(VIPShop, IsEmptyForTheNextPlayer)
{
    Island game;
    ASSERT_FALSE(VIPModel::RefreshList().empty());
    engine::Game::ChangePlayer();
    EXPECT_TRUE(VIPModel::RefreshList().empty()) << "the next player sees the goods of the one before";
}

TEST(VIPShop, ANewLevelDrawsNoGoodsBeforeTheShopIsLoaded)
{
    SmallMap game({"...."});
    VIPModel::RegistrationEvent();
    PlayerData::SetVipScore(60);
    EXPECT_TRUE(VIPModel::RefreshList().empty()) << "new goods were drawn, and would replace those at the server";
}

TEST(VIPShop, SellsNothingThatCostsLessInTheShop)
{
    TestGame game;
    for (const RandomShopData* offer : TableDataMgr::GetAllRandomShopDatas()) {
        const int32_t object = std::stoi(offer->index);
        for (const ShopData* goods : TableDataMgr::GetAllShopDatas()) {
            if (goods->type == 1 || goods->index != object || goods->currency != offer->currency) continue;
            EXPECT_EQ(offer->originalPrice, goods->price * offer->number) << object;
        }
        for (const TimedShopData* today : TableDataMgr::GetAllTimedShopDatas()) {
            auto isIt = [object](const ObjectInfo& info) { return info.itemIndex == object; };
            bool isSame = isIt(*today->items.defaultLoot) || std::ranges::any_of(today->items.rateLootList, isIt);
            bool isTogether = today->endStars == 0 || offer->startStarCount <= today->endStars;
            if (!isSame || !isTogether || today->currency != offer->currency) continue;
            EXPECT_LE(offer->basePrice, today->basePrice * offer->number) << object;
        }
    }
}

TEST(VIPShop, HasOnlyRareGoodsWhenItSaysSo)
{
    TestGame game;
    constexpr int32_t rare = 3, excellentGrade = 7;
    for (const RandomShopData* offer : TableDataMgr::GetAllRandomShopDatas()) {
        if (offer->price < excellentGrade) continue;
        EXPECT_GE(TableDataMgr::GetSingleMapObjectData(std::stoi(offer->index))->rarity, rare) << offer->index;
    }
}

TEST(VIPShop, UnlocksANewPlaceWhileThePlayerSeesIt)
{
    Island game;
    game.Show("VIPUI");
    game.Step(2);  // the first places unlock
    game.Tap("VIPUI/promoteButton");
    PlayerData::SetVipScore(60);
    game.Step(3);
    EXPECT_EQ(VIPModel::LockAnimationStartIndexMount(), 4) << "the new place opened behind the shop for gems";
    UIMgr::BackwardToUI("VIPUI");
    EXPECT_EQ(VIPModel::LockAnimationStartIndexMount(), 5);
    const auto* goods = UIMgr::CurrentUI()->node->FindBelow("shopList")->Get<engine::VeliskWrapContent>();
    EXPECT_NEAR(goods->ContentOffset().x, 0, 10) << "the first goods are out of sight, though the new place has room";
    game.LogIn();
    EXPECT_EQ(VIPModel::LockAnimationStartIndexMount(), 5) << "the place unlocks again after the next login";
}

TEST(VIPShop, BringsExcellentGoodsAtLeastEveryFourthTime)
{
    Island game;
    PlayerData::SetCurrentGem(5000);
    int withoutExcellent = 0;
    for (int time = 1; time <= 44; time++) {
        ASSERT_TRUE(VIPModel::RefreshVipData());
        withoutExcellent = HasExcellent() ? 0 : withoutExcellent + 1;
        EXPECT_LT(withoutExcellent, 4);
        if (time % 11 != 0) continue;
        for (const auto& place : VIPModel::RefreshList()) EXPECT_GE(place.data->price, 7);
    }
}

TEST(VIPShop, SellsEachPlaceOnce)
{
    Island game;
    game.Row<RandomShopData>(1) = {
        .id = 1, .index = "10101", .weight = 100000000, .number = 3, .basePrice = 100, .currency = 1};
    VIPModel::RefreshVipData();
    VIPModel::SeeNewPlaces();
    const RandomShopData& offer = *VIPModel::RefreshList()[2].data;
    PlayerData::SetCurrentGold(99);
    EXPECT_FALSE(VIPModel::BuyVIPShopObject(2, offer));
    PlayerData::SetCurrentGold(250);
    EXPECT_TRUE(VIPModel::BuyVIPShopObject(2, offer));
    EXPECT_FALSE(VIPModel::BuyVIPShopObject(2, offer));
    EXPECT_EQ(PlayerData::CurrentGold(), 150);
    EXPECT_EQ(MapMgr::GetBothMapObjectEntityByObjectType().size(), 1u);

    // The thing stays sold when a new VIP level opens more places, here and at the server.
    game.Row<VIPData>(1).storeField = 6;
    PlayerData::SetVipScore(60);
    game.Step(0.3);
    game.LogIn();
    ASSERT_EQ(VIPModel::RefreshList().size(), 6u);
    for (size_t i = 0; i < 6; i++) EXPECT_EQ(VIPModel::RefreshList()[i].isBuy, i == 2);
    EXPECT_EQ(VIPModel::LockAnimationStartIndexMount(), 4);
}

TEST(VIPShop, LeadsThePlayerOnlyToGoodsOutOfView)
{
    TestGame game;
    LoadGameDataMgr::InitFromGameServer();
    game.Step(0.1);
    game.Show("MainUI");
    game.Step(1);
    CameraGestureMgr& camera = *CameraGestureMgr::Instance();
    const engine::Vec3 firstView = camera.CameraPosition();
    PlayerData::SetCurrentGem(500);
    auto buy = [&](size_t place) {
        game.Show("VIPUI");
        ASSERT_TRUE(VIPModel::BuyVIPShopObject(int32_t(place), *VIPModel::RefreshList()[place].data));
        UIMgr::HideUI(UIDef::VIPUI);
        game.Step(1);
    };
    buy(0);
    EXPECT_EQ(camera.CameraPosition(), firstView);
    camera.MoveCameraInstant({});
    buy(1);
    EXPECT_GT(camera.CameraPosition().y, 5);
}

TEST(VIP, EachLevelBringsItsGiftsOnce)
{
    Island game;
    game.Row<VIPData>(1).eggsReward = {egg, 2};
    game.Row<VIPData>(1).reward = {};
    game.Row<VIPData>(2).eggsReward = {egg, 1};
    game.Row<VIPData>(2).reward = {star, 1};
    PlayerData::SetVipScore(350);
    PlayerModel::Request_UpdatePlayerData(GameProto::MATERIAL_VIP_EXP, 0, 350);
    game.Step(0.5);
    EXPECT_EQ(PlayerData::VipLevel(), 2);
    EXPECT_TRUE(UIMgr::IsOpen(UIDef::VIPLevelUpUI));
    EXPECT_EQ(MapMgr::GetMapObjectEntityCountByID(egg), 0) << "the gifts fell behind the celebration";
    game.Step(6);
    for (int login = 0; login < 2; login++) {
        EXPECT_EQ(MapMgr::GetMapObjectEntityCountByID(egg), 3);
        EXPECT_EQ(MapMgr::GetMapObjectEntityCountByID(star), 1);
        game.LogIn();
    }
}

TEST(VIP, GiftsArriveAfterALostConnection)
{
    Program game;
    game.UntilTheIslandStands();
    game.driver->Step(1);
    int32_t before = MapMgr::GetMapObjectEntityCountByID(egg);
    PlayerData::SetVipScore(60);
    PlayerModel::Request_UpdatePlayerData(GameProto::MATERIAL_VIP_EXP, 0, 60);
    game.listener->HangUp();
    game.driver->Step(10);
    EXPECT_EQ(MapMgr::GetMapObjectEntityCountByID(egg), before + 2);
}

TEST(VIP, ALevelReachedDuringACelebrationHasNoneOfItsOwn)
{
    Island game;
    PlayerData::SetVipScore(60);
    game.Step(0.5);
    ASSERT_TRUE(UIMgr::IsOpen(UIDef::VIPLevelUpUI));
    EXPECT_EQ(game.Text("VIPLevelUpUI/vipMountText"), "VIP 1");
    PlayerData::SetVipScore(350);
    game.Step(5);
    EXPECT_FALSE(UIMgr::IsOpen(UIDef::VIPLevelUpUI));
}

}  // namespace
