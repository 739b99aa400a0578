#include "game/core/ComUtil.h"
#include "game/core/PlayerData.h"
#include "game/features/shop/LimitShopData.h"
#include "game/map/widgets/MapObjectMsgUI.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/ShopRows.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "tests/TestGame.h"

namespace {

constexpr int32_t dragon = 50104, egg = 50101;

struct ObjectInfo : testing::Test {
    TestGame game;

    void Open(std::any what)
    {
        UIMgr::ShowUI(UIDef::MapObjectMsgUI, std::move(what));
        game.Step(0.5);
    }
    const RandomShopData* Offer(int32_t price, int32_t currency)
    {
        RandomShopData& row = game.Row<RandomShopData>(7);
        row.index = std::to_string(egg);
        row.basePrice = price;
        row.currency = currency;
        return &row;
    }
};

TEST_F(ObjectInfo, TellsOfCurrenciesThingsAndMonsters)
{
    Open(DirectModificationDataID::Gem + 0);
    EXPECT_EQ(game.Text("MapObjectMsgUI/itemTitle"), L10NMgr::GetText(10000031));
    EXPECT_TRUE(game.Visible("MapObjectMsgUI/confirm_0"));
    EXPECT_FALSE(game.Visible("MapObjectMsgUI/buy_0"));
    game.Picture("MapObjectMsgUI_gem");
    game.Tap("MapObjectMsgUI/confirm_0");
    EXPECT_FALSE(UIMgr::IsOpen(UIDef::MapObjectMsgUI));

    MapObjectMsgUI::SetMonsterName("Ruby");
    Open(dragon);
    EXPECT_FALSE(game.Visible("MapObjectMsgUI/itemTitle"));
    EXPECT_EQ(game.Text("MapObjectMsgUI/titleText"), "Ruby");
    game.Step(1);
    game.Picture("MapObjectMsgUI_dragon");
    game.Tap("MapObjectMsgUI/close_1");
    Open(dragon);
    EXPECT_EQ(game.Text("MapObjectMsgUI/titleText"), L10NMgr::GetText(10501041)) << "the name was for one time";
}

TEST_F(ObjectInfo, SellsForWhoOpenedIt)
{
    PlayerData::SetCurrentGem(50);
    int forgotten = 0, bought = 0;
    MapObjectMsgUI::Event_BuyOver().Add([&] { forgotten++; });
    Open(Offer(50, DirectModificationDataID::Gem));
    MapObjectMsgUI::Event_BuyOver().Add([&] { bought++; });
    game.Picture("MapObjectMsgUI_offer");
    game.Tap("MapObjectMsgUI/buy_0");
    EXPECT_EQ(forgotten, 0);
    EXPECT_EQ(bought, 1);
    EXPECT_FALSE(UIMgr::IsOpen(UIDef::MapObjectMsgUI));
}

TEST_F(ObjectInfo, SaysWhatThePlayerLacks)
{
    PlayerData::SetCurrentGem(40);
    int bought = 0;
    Open(Offer(50, DirectModificationDataID::Gem));
    MapObjectMsgUI::Event_BuyOver().Add([&] { bought++; });
    game.Picture("MapObjectMsgUI_dear");
    game.Tap("MapObjectMsgUI/buy_0");
    EXPECT_FALSE(UIMgr::IsOpen(UIDef::MapObjectMsgUI));
    EXPECT_TRUE(UIMgr::IsOpen(UIDef::CurrencyNotEnoughUI));
    UIMgr::HideUI(UIDef::CurrencyNotEnoughUI);

    // There is no way to buy coins of an alliance, so the offer stays.
    Open(Offer(50, DirectModificationDataID::UnionCurrency));
    game.Tap("MapObjectMsgUI/buy_0");
    EXPECT_TRUE(UIMgr::IsOpen(UIDef::MapObjectMsgUI));
    EXPECT_EQ(bought, 0);
}

}  // namespace
