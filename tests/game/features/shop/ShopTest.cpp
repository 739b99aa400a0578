#include <network.pb.h>

#include "engine/core/Time.h"
#include "engine/ui/Button.h"
#include "game/core/PlayerData.h"
#include "game/core/TimerMgr.h"
#include "game/features/shop/EnsureUI.h"
#include "game/features/shop/LimitShopData.h"
#include "game/features/shop/ShopMessages.h"
#include "game/features/shop/ShopUIModel.h"
#include "game/map/entities/MapObject.h"
#include "game/map/input/CameraGestureMgr.h"
#include "game/map/loot/TrophyBallMgr.h"
#include "game/map/widgets/MapObjectMsgUI.h"
#include "game/purse/ComUtil.h"
#include "game/purse/CurrencyNotEnoughUI.h"
#include "game/purse/ShopWindow.h"
#include "game/storage/LocalCache.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/ShopRows.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "tests/AskServer.h"
#include "tests/game/map/SmallMap.h"

namespace {

constexpr int32_t basket = 40101, egg = 50101, site = 73201, tent = 30101;

ShopUIModel::Offer Find(const ShopUIModel::List& list, int32_t object)
{
    auto found = std::ranges::find(list, object, [](const ShopUIModel::Offer& one) { return one->ShownObject(); });
    return found == list.end() ? nullptr : *found;
}

// A small island whose shop has just been loaded, as for a new player.
struct Island : SmallMap {
    explicit Island(std::vector<std::string> rows, std::vector<Kind> kinds = {}) : SmallMap(std::move(rows), kinds)
    {
        LocalCache::Init(PlayerData::UserID());
        Load();
    }
    void Load(const GameProto::Shop_data& saved = {}) { ShopUIModel::LoadGameDataFromServer(saved); }
};

}  // namespace

TEST(Shop, Pictures)
{
    Island game({"......", "......", "......", "......"}, {{'e', egg}});
    PlayerData::SetTaskStar(5);
    PlayerData::SetGoldCeiling(5000);
    PlayerData::SetCurrentGold(2480);
    PlayerData::SetCurrentStone(480);
    PlayerData::SetCurrentGem(58);
    for (const auto& list : {ShopUIModel::EggShopList(), ShopUIModel::BuildingShopList()}) {
        for (const auto& offer : list) {
            if (offer->state == ShopItemState::UnlockButNotClick && offer->UnlockStart() < 4) {
                ShopUIModel::RequestServerChangeShopItemState(*offer);
            }
        }
    }
    game.Step(0.2);
    for (auto [name, tag] : {std::pair{"Shop_limit", ShopTag::LimitShop},
                             {"Shop_eggs", ShopTag::EggShop},
                             {"Shop_buildings", ShopTag::CommonShop},
                             {"Shop_market", ShopTag::ActivityShop},
                             {"Shop_gems", ShopTag::PaidGoodsShop}}) {
        ShopWindow::Open(tag);
        game.Step(1);
        game.Picture(name);
    }
    MapObjectMsgUI::Offer({Find(ShopUIModel::EggShopList(), 50201)->ShownObject(), 10, DirectModificationDataID::Gem},
                          {});
    game.Step(1);
    game.Picture("MapObjectMsg_egg");
}

TEST(Shop, LeadsToTheGoodsThatGiveTheMissingCurrency)
{
    Island game({"..."});
    game.Row<ShopData>(121).unlockStar = 100;  // stone, now the last row of its page
    game.Load();
    ShopWindow::Open(ShopTag::CommonShop);
    CurrencyNotEnoughUI::Open(DirectModificationDataID::Stone);
    game.Step(0.5);
    game.Tap("CurrencyNotEnoughUI/gotoShopBtn");
    const auto last = int32_t(ShopUIModel::BuildingShopList().size()) - 1;
    EXPECT_TRUE(game.driver->Find("ShopUI/scrollComponent")->Get<ListView>()->GetItem(last));
}

TEST(Shop, GoodsStandOnTheIslandHereAndAtTheServer)
{
    Island game({"...", "...", "..."}, {{'k', basket}});
    PlayerData::SetCurrentGold(220);
    game.Row<ShopData>(101) = {.id = 101, .index = basket, .type = 2, .price = 100, .costIncrease = 20, .currency = 1};
    game.Load();
    uint64_t coins = GameAtTheServer(game.server).essential_data().coin();
    auto offer = Find(ShopUIModel::BuildingShopList(), basket);
    EXPECT_FALSE(ShopUIModel::BuyGoods(*offer)) << "the shop sold goods that the player had not unlocked";
    ShopUIModel::RequestServerChangeShopItemState(*offer);
    EXPECT_TRUE(ShopUIModel::BuyGoods(*offer));
    EXPECT_TRUE(ShopUIModel::BuyGoods(*offer));
    game.Step(0.2);

    EXPECT_EQ(PlayerData::CurrentGold(), 0);
    EXPECT_EQ(offer->Price(), 140);
    GameProto::Login_data saved = GameAtTheServer(game.server);
    EXPECT_EQ(saved.essential_data().coin(), coins - 220);
    int standing = 0;
    for (const MapObject* one : *MapMgr::GetMapObjectEntityListByID(basket)) {
        const auto& island = saved.game_data().camp_data();
        Point cell = one->StaticPos();
        standing += island.grid(int(cell.y + cell.x * int(island.map_size().height()))).entity().id() == basket;
    }
    EXPECT_EQ(standing, 2);

    game.Load(saved.game_data().shop_data());
    PlayerData::SetCurrentGold(1000);
    EXPECT_FALSE(ShopUIModel::BuyGoods(*offer)) << "the shop accepted an offer that the reload had replaced";
    offer = Find(ShopUIModel::BuildingShopList(), basket);
    EXPECT_EQ(offer->buyCount, 2);
    EXPECT_EQ(offer->state, ShopItemState::Unlocked);
}

TEST(Shop, LeadsToItsGoodsWithALightOnceItIsClosed)
{
    Island game({"." + std::string(30, 'k')}, {{'k', basket}});
    CameraGestureMgr& camera = *CameraGestureMgr::Instance();
    camera.MoveCameraInstant(game.At(30, 0)->node->WorldPosition());
    PlayerData::SetCurrentGold(1000);
    auto offer = Find(ShopUIModel::EggShopList(), egg);
    offer->state = ShopItemState::Unlocked;
    ShopWindow::Open(ShopTag::EggShop);
    game.Step(0.5);
    ASSERT_TRUE(ShopUIModel::BuyGoods(*offer));
    auto isLit = [] { return MapMgr::GetMapObjectEntityByID(egg)->node->Find("Lightcolumn-1") != nullptr; };
    game.Step(5);
    EXPECT_FALSE(isLit()) << "behind the shop";
    game.driver->Tap("ShopUI/closeButton");
    game.Step(0.5);
    EXPECT_TRUE(isLit());
    EXPECT_LT(camera.CameraPosition().x, 10) << "the free cell with the egg is still out of view";
    game.Step(3);
    EXPECT_FALSE(isLit());
}

TEST(Shop, SellsNothingToPlayersWithTooLittleGoldAndHasNoNegativePrices)
{
    Island game({"...", "...", "..."});
    ShopData& row = game.Row<ShopData>(1);
    row = {.id = 1, .index = egg, .type = 3, .price = 100, .costIncrease = -60, .currency = 1};
    game.Load();
    auto offer = Find(ShopUIModel::EggShopList(), egg);
    offer->state = ShopItemState::Unlocked;
    PlayerData::SetCurrentGold(99);
    EXPECT_FALSE(ShopUIModel::BuyGoods(*offer));
    EXPECT_EQ(MapMgr::GetMapObjectEntityByID(egg), nullptr);

    offer->buyCount = 2;  // by the row's numbers, the price would now be below 0
    EXPECT_TRUE(ShopUIModel::BuyGoods(*offer));
    EXPECT_EQ(PlayerData::CurrentGold(), 99);
}

TEST(Shop, ColoursPricesByWhatThePlayerHolds)
{
    Island game({"..."});
    game.Row<ShopData>(1) = {.id = 1, .index = egg, .type = 3, .price = 120, .currency = 1};
    game.Load();
    for (const auto& [id, goods] : ShopUIModel::LimitDataDic()) {
        TimedShopData& row = game.Row<TimedShopData>(id);
        row.basePrice = 50;
        row.currency = 1;
    }
    Find(ShopUIModel::EggShopList(), egg)->state = ShopItemState::Unlocked;

    struct Case {
        ShopTag page;
        int32_t gold, gems;
        const char* price;
        uint32_t color;
    };
    const Case cases[] = {{ShopTag::EggShop, 119, 999, "commonTagComponent/row_0/itemPrice", 0xEA4583},
                          {ShopTag::EggShop, 120, 0, "commonTagComponent/row_0/itemPrice", 0xB3DD5A},
                          {ShopTag::LimitShop, 49, 999, "items_0/priceText", 0xEA4583},
                          {ShopTag::LimitShop, 50, 0, "items_0/priceText", 0xB3DD5A}};
    for (const Case& one : cases) {
        PlayerData::SetCurrentGold(one.gold);
        PlayerData::SetCurrentGem(one.gems);
        ShopWindow::Open(one.page);
        game.Step(0.5);
        auto* label = game.driver->Find("ShopUI/" + std::string(one.price))->Get<engine::Label>();
        EXPECT_EQ(label->GetColor(), engine::Color::Hex(one.color)) << one.price << " with " << one.gold << " gold";
    }
}

TEST(Shop, ABuildingSiteWithoutRoomWaitsInALootBall)
{
    Island game({"kk", "kk"}, {{'k', basket}});
    PlayerData::SetCurrentStone(1000);
    game.Row<BuildShopData>(3).increaseRelated = {1};
    game.Load();
    auto shed = Find(ShopUIModel::BuildingShopList(), 30301), home = Find(ShopUIModel::BuildingShopList(), tent);
    shed->state = ShopItemState::Unlocked;
    int32_t before = home->Price();
    EXPECT_TRUE(ShopUIModel::BuyGoods(*shed));
    EXPECT_GT(home->Price(), before);
    ASSERT_EQ(TrophyBallMgr::BaseCampTrophyBallList().size(), 1u);
    const MapObjectGameData& inside = TrophyBallMgr::BaseCampTrophyBallList()[0].object_list.at(0);
    EXPECT_EQ(inside.id, site);
    EXPECT_EQ(inside.shop_id, 3);

    game.Step(0.2);
    GameProto::Login_data saved = GameAtTheServer(game.server);
    ASSERT_EQ(saved.game_data().camp_data().floating_size(), 1);
    EXPECT_EQ(saved.game_data().camp_data().floating(0).include_objects(0).shop_id(), 3u);
    game.Load(saved.game_data().shop_data());
    EXPECT_EQ(Find(ShopUIModel::BuildingShopList(), tent)->buyCount, 1);
}

TEST(Shop, AsksBeforeItTakesGems)
{
    Island game({".....", ".....", "....."});
    game.Row<ShopData>(4) = {.id = 4, .index = egg, .type = 3, .unlockStar = -1, .price = 30, .currency = 3};
    game.Load();
    PlayerData::SetCurrentGem(40);
    ShopWindow::Open(ShopTag::EggShop);
    game.Step(0.5);
    game.Tap("ShopUI/unlockButton");
    for (double pause : {0.0, 0.5}) {
        game.Step(pause);
        game.Tap("ShopUI/buyButton");
        EXPECT_FALSE(UIMgr::IsOpen(UIDef::MapObjectMsgUI)) << "one tap too many unlocked the egg and began to buy it";
    }
    game.Step(1);
    game.Tap("ShopUI/buyButton");
    EXPECT_EQ(PlayerData::CurrentGem(), 40);
    ASSERT_TRUE(UIMgr::IsOpen(UIDef::MapObjectMsgUI));
    game.Tap("MapObjectMsgUI/buy_0");
    EXPECT_EQ(PlayerData::CurrentGem(), 10);
    EXPECT_TRUE(MapMgr::GetMapObjectEntityByID(egg));

    game.Tap("ShopUI/buyButton");
    game.Tap("MapObjectMsgUI/buy_0");
    EXPECT_TRUE(UIMgr::IsOpen(UIDef::CurrencyNotEnoughUI));

    game.Tap("CurrencyNotEnoughUI/closeBtn");
    game.Row<ShopData>(4).price = 0;
    game.Tap("ShopUI/buyButton");
    EXPECT_TRUE(UIMgr::IsOpen(UIDef::MapObjectMsgUI)) << "goods for 0 gems were bought without a question";
}

TEST(Shop, AShortQuestionBuysOnlyIfThePlayerAgrees)
{
    Island game({"...", "...", "..."});
    game.Row<ShopData>(1) = {.id = 1, .index = egg, .type = 3, .price = 100, .currency = 1};
    game.Load();
    auto offer = Find(ShopUIModel::EggShopList(), egg);
    offer->state = ShopItemState::Unlocked;
    PlayerData::SetCurrentGold(150);
    for (auto [button, gold] : {std::pair{"EnsureUI/closeBtn", 150}, {"EnsureUI/ensureButton", 50}}) {
        EnsureUI::Open(offer);
        game.Step(0.5);
        game.Picture("EnsureUI_egg");
        game.Tap(button);
        EXPECT_FALSE(UIMgr::IsOpen(UIDef::EnsureUI));
        EXPECT_EQ(PlayerData::CurrentGold(), gold);
    }

    int confirmed = 0;
    EnsureUI::Open(RandomShopData{.index = "50101", .basePrice = 10, .currency = 1})->Event_BuyOver.Add([&] {
        confirmed++;
    });
    game.Step(0.5);
    game.Tap("EnsureUI/ensureButton");
    EXPECT_EQ(confirmed, 1);
}

TEST(Shop, SellsOnceForADoubleTap)
{
    Island game({"...", "...", "..."});
    game.Row<ShopData>(1) = {.id = 1, .index = egg, .type = 3, .price = 100, .costIncrease = 50, .currency = 1};
    game.Load();
    Find(ShopUIModel::EggShopList(), egg)->state = ShopItemState::Unlocked;
    PlayerData::SetCurrentGold(1000);
    ShopWindow::Open(ShopTag::EggShop);
    game.Step(1);
    auto* buy = game.driver->Find("ShopUI/buyButton")->Get<engine::Button>();
    for (int tap = 0; tap < 2; tap++) {
        buy->Click();
        game.Step(0.1);
    }
    EXPECT_EQ(PlayerData::CurrentGold(), 900) << "a double tap bought two pieces";
    game.Step(0.5);
    buy->Click();
    EXPECT_EQ(PlayerData::CurrentGold(), 750);
}

TEST(Shop, ADoubleTapOnAnOfferBuysOnce)
{
    Island game({"..."});
    PlayerData::SetCurrentGem(100);
    int bought = 0;
    MapObjectMsgUI::Offer({egg, 30, DirectModificationDataID::Gem}, [&] { bought++; });
    game.Step(1);
    auto* buy = game.driver->Find("MapObjectMsgUI/buy_0")->Get<engine::Button>();
    for (int tap = 0; tap < 2; tap++) {
        buy->Click();
        game.Step(0.1);
        EXPECT_TRUE(UIMgr::IsOpen(UIDef::MapObjectMsgUI)) << "the panel no longer catches the second tap";
    }
    game.Step(1);
    EXPECT_FALSE(UIMgr::IsOpen(UIDef::MapObjectMsgUI));
    EXPECT_EQ(bought, 1);
}

TEST(Shop, TaskStarsUnlockGoodsOneAfterTheOther)
{
    Island game({"."});
    int32_t opened = ShopUIModel::GetEggShopCanClickCount(), told = 0;
    ShopUIModel::Event_RefreshRedPoint().Add([&told] { told++; });
    auto list = ShopUIModel::EggShopList();
    EXPECT_TRUE(std::ranges::is_sorted(list, {}, [](const auto& one) { return one->UnlockStart(); }));
    auto locked = std::ranges::find(list, ShopItemState::Locked, [](const auto& one) { return one->state; });
    ASSERT_NE(locked, list.end());
    PlayerData::SetTaskStar((*locked)->UnlockStart());
    EXPECT_EQ((*locked)->state, ShopItemState::UnlockButNotClick);
    EXPECT_GT(ShopUIModel::GetEggShopCanClickCount(), opened);
    EXPECT_GT(told, 0);
}

TEST(LimitShop, UnlocksAGiftWhenTheOtherPlacesAreSoldOut)
{
    Island game({".....", ".....", ".....", ".....", "....."});
    PlayerData::SetCurrentGold(5000);
    PlayerData::SetCurrentStone(5000);
    PlayerData::SetCurrentGem(5000);
    ASSERT_EQ(ShopUIModel::LimitDataDic().Size(), 4u);
    auto at = [](int32_t position) {
        for (const auto& [id, goods] : ShopUIModel::LimitDataDic()) {
            if (goods.pos == position) return goods;
        }
        return LimitShopData();
    };
    EXPECT_FALSE(ShopUIModel::BuyGoods(at(4)));
    for (int32_t position : {1, 2, 3}) {
        EXPECT_EQ(at(4).state, ShopItemState::Locked)
            << "place " << position << " is not sold out, but the gift is unlocked";
        for (int32_t left = at(position).CurrentCount(); left > 0; left--) {
            EXPECT_TRUE(ShopUIModel::BuyGoods(at(position)));
        }
        EXPECT_FALSE(ShopUIModel::BuyGoods(at(position)));
        EXPECT_EQ(at(position).state, ShopItemState::SoldOut);
    }
    EXPECT_EQ(at(4).state, ShopItemState::UnlockButNotClick) << "the gift stayed locked while no panel showed the shop";
    ShopWindow::Open(ShopTag::LimitShop);
    EXPECT_FALSE(game.Visible("ShopUI/items_3/itemText")) << "the gift was shown before the player uncovered it";
    game.Step(1);
    game.Picture("Shop_gift");
    game.Tap("ShopUI/items_3/lockedObj");
    int32_t gold = PlayerData::CurrentGold();
    game.Tap("ShopUI/items_3/buyBtn");
    EXPECT_EQ(at(4).state, ShopItemState::SoldOut);
    EXPECT_EQ(PlayerData::CurrentGold(), gold);
    game.Picture("Shop_soldout");

    // After a new login, all four are still sold out.
    auto saved = GameAtTheServer(game.server).game_data().shop_data();
    game.Load(saved);
    EXPECT_EQ(ShopUIModel::GetSoldOutCount(), 4);
}

TEST(LimitShop, SellsOnceForADoubleTap)
{
    Island game({"...", "...", "..."});
    PlayerData::SetCurrentGold(5000);
    ShopWindow::Open(ShopTag::LimitShop);
    game.Step(1);
    auto isCheap = [](const auto& goods) { return goods.second.Currency() == DirectModificationDataID::Gold; };
    auto goods = std::ranges::find_if(ShopUIModel::LimitDataDic(), isCheap)->second;
    auto* buy = game.driver->Find(engine::Format("ShopUI/items_{0}/buyBtn", goods.pos - 1))->Get<engine::Button>();
    for (double pause : {0.1, 0.5, 0.}) {
        buy->Click();
        game.Step(pause);
    }
    EXPECT_EQ(ShopUIModel::LimitDataDic().At(goods.id).buyCount, 2);
}

TEST(LimitShop, HasNewGoodsEveryDay)
{
    Island game({"...", "...", "..."});
    PlayerData::SetCurrentGold(5000);
    LimitShopData yesterday = ShopUIModel::LimitDataDic().begin()->second;
    EXPECT_TRUE(ShopUIModel::BuyGoods(yesterday));
    TimerMgr::SetMillisecond(TimerMgr::GetMillisecond() + 24 * 3600'000);
    EXPECT_NE(ShopUIModel::GetLimitShopTime(), "00:00:00");
    PlayerData::SetCurrentGem(5000);
    LimitShopData shown = ShopUIModel::LimitDataDic().begin()->second;
    shown.dateTime = yesterday.dateTime;
    EXPECT_FALSE(ShopUIModel::BuyGoods(shown)) << "the shop still sells the goods of yesterday";
    for (const auto& [id, goods] : ShopUIModel::LimitDataDic()) {
        EXPECT_EQ(goods.buyCount, 0);
        EXPECT_NE(goods.dateTime, yesterday.dateTime);
    }
}

TEST(LimitShop, ReplacesGoodsWhoseTableRowIsGone)
{
    Island game({"...", "...", "..."});
    GameProto::Shop_data saved;
    GameProto::Shop_list_data& shop = *saved.add_list_data();
    shop.set_type(GameProto::TIMED_SHOP);
    GameProto::Shop_item_data& gone = *shop.add_shop_item();
    gone.set_id(999);
    gone.set_object_id(uint32_t(basket));
    gone.set_limit_count(3);
    gone.set_limit_time(uint64_t(ShopUIModel::LimitDataDic().begin()->second.EndTime()));
    game.Load(saved);
    EXPECT_EQ(ShopUIModel::LimitDataDic().Size(), 4u);
    EXPECT_FALSE(ShopUIModel::LimitDataDic().Contains(999));
}

TEST(Shop, RemembersPurchasesWithoutAServer)
{
    Island game({"....", "....", "...."});
    PlayerData::SetCurrentGold(5000);
    auto offer = Find(ShopUIModel::EggShopList(), egg);
    ShopUIModel::RequestServerChangeShopItemState(*offer);
    EXPECT_TRUE(ShopUIModel::BuyGoods(*offer));
    int32_t ofTheDay = ShopUIModel::LimitDataDic().begin()->first;
    EXPECT_TRUE(ShopUIModel::BuyGoods(ShopUIModel::LimitDataDic().At(ofTheDay)));
    ShopUIModel::SaveAllShopData();

    game.Load();
    ShopUIModel::LoadGameDataFromCache();
    offer = Find(ShopUIModel::EggShopList(), egg);
    EXPECT_EQ(offer->buyCount, 1);
    EXPECT_EQ(offer->state, ShopItemState::Unlocked);
    ASSERT_TRUE(ShopUIModel::LimitDataDic().Contains(ofTheDay));
    EXPECT_EQ(ShopUIModel::LimitDataDic().At(ofTheDay).buyCount, 1);
}

TEST(Shop, GoodsAreConvertedToMessagesAndBack)
{
    TestGame game;
    engine::Time::SetLocal(0, 8 * 60);
    GameProto::Shop_item_data item;
    item.set_id(7);
    item.set_state(GameProto::ITEM_STATE_DISPLAY);
    item.set_limit_count(3);
    item.set_buy_count(1);
    item.set_limit_time(1798732799);
    LimitShopData place = ShopMessages::CovertLimitShopServerData(item, 2);
    EXPECT_EQ(place.dateTime, "12/31/2026 23:59:59");
    EXPECT_EQ(place.state, ShopItemState::Unlocked);
    EXPECT_EQ(ShopMessages::CovertLimitShopData(place).SerializeAsString(), item.SerializeAsString());
    item.set_buy_count(3);
    EXPECT_EQ(ShopMessages::CovertLimitShopServerData(item, 2).state, ShopItemState::SoldOut);

    ShopData row{.id = 4, .index = 50101, .price = 10, .priceLimit = 20, .costIncrease = 5};
    CommonShopGameData egg(&row);
    egg.buyCount = 3;
    EXPECT_EQ(egg.Price(), 20);
    // The message has this state even for goods that the player has not unlocked.
    EXPECT_EQ(ShopMessages::CovertCommonShopData(egg).state(), GameProto::ITEM_STATE_DISPLAY);
    EXPECT_EQ(ShopMessages::CovertCommonShopData(egg).object_id(), 50101u);
}
