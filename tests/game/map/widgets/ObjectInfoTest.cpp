#include "game/core/PlayerData.h"
#include "game/map/widgets/MapObjectMsgUI.h"
#include "game/purse/ComUtil.h"
#include "game/tables/L10NMgr.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "tests/TestGame.h"

namespace {

constexpr int32_t dragon = 50104, egg = 50101;

struct ObjectInfo : testing::Test {
    TestGame game;

    void Open(int32_t id, const std::string& name = {})
    {
        MapObjectMsgUI::Open(id, name);
        game.Step(0.5);
    }
    void Offer(int32_t price, int32_t currency)
    {
        MapObjectMsgUI::Offer({egg, price, currency}, [this] { bought++; });
        game.Step(0.5);
    }
    int bought = 0;
};

TEST_F(ObjectInfo, DescribesCurrenciesObjectsAndDragons)
{
    Open(DirectModificationDataID::Gem);
    EXPECT_EQ(game.Text("MapObjectMsgUI/itemTitle"), L10NMgr::GetText(10000031));
    EXPECT_TRUE(game.Visible("MapObjectMsgUI/confirm_0"));
    EXPECT_FALSE(game.Visible("MapObjectMsgUI/buy_0"));
    game.Picture("MapObjectMsgUI_gem");
    game.Tap("MapObjectMsgUI/confirm_0");
    EXPECT_FALSE(UIMgr::IsOpen(UIDef::MapObjectMsgUI));

    Open(dragon, "Ruby");
    EXPECT_FALSE(game.Visible("MapObjectMsgUI/itemTitle"));
    EXPECT_EQ(game.Text("MapObjectMsgUI/titleText"), "Ruby");
    game.Step(1);
    game.Picture("MapObjectMsgUI_dragon");
    game.Tap("MapObjectMsgUI/close_1");
    Open(dragon);
    EXPECT_EQ(game.Text("MapObjectMsgUI/titleText"), L10NMgr::GetText(10501041))
        << "the panel still shows the name of the dragon before";
}

TEST_F(ObjectInfo, CallsTheShopWhenThePlayerBuys)
{
    PlayerData::SetCurrentGem(50);
    Offer(50, DirectModificationDataID::Gem);
    game.Picture("MapObjectMsgUI_offer");
    game.Tap("MapObjectMsgUI/buy_0");
    EXPECT_EQ(bought, 1);
    EXPECT_FALSE(UIMgr::IsOpen(UIDef::MapObjectMsgUI));
}

TEST_F(ObjectInfo, SaysWhatThePlayerLacks)
{
    PlayerData::SetCurrentGem(40);
    Offer(50, DirectModificationDataID::Gem);
    game.Picture("MapObjectMsgUI_dear");
    game.Tap("MapObjectMsgUI/buy_0");
    EXPECT_FALSE(UIMgr::IsOpen(UIDef::MapObjectMsgUI));
    EXPECT_TRUE(UIMgr::IsOpen(UIDef::CurrencyNotEnoughUI));
    UIMgr::HideUI(UIDef::CurrencyNotEnoughUI);

    // There is no way to buy coins of an alliance, so the offer stays.
    Offer(50, DirectModificationDataID::UnionCurrency);
    game.Tap("MapObjectMsgUI/buy_0");
    EXPECT_TRUE(UIMgr::IsOpen(UIDef::MapObjectMsgUI));
    EXPECT_EQ(bought, 0);
}

}  // namespace
