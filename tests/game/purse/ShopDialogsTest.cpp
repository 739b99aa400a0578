#include "game/core/PlayerData.h"
#include "game/purse/ComUtil.h"
#include "game/purse/CurrencyNotEnoughUI.h"
#include "game/purse/ItemInfoUI.h"
#include "game/purse/PlayerModel.h"
#include "game/tables/L10NMgr.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "tests/TestGame.h"

TEST(ShopDialogs, TellWhatThePlayerHasTooLittleOf)
{
    TestGame game;
    const std::pair<int32_t, int32_t> titles[] = {
        {DirectModificationDataID::Gold, 24400001},
        {DirectModificationDataID::Stone, 24400004},
        {DirectModificationDataID::Gem, 24200001},
        {DirectModificationDataID::ActivityTicket, 24200101},
    };
    for (auto [currency, title] : titles) {
        CurrencyNotEnoughUI::Open(currency);
        game.Step(0.5);
        EXPECT_EQ(game.Text("CurrencyNotEnoughUI/title"), L10NMgr::GetText(title));
        if (currency == DirectModificationDataID::Gem) game.Picture("CurrencyNotEnoughUI_gems");
        game.Tap("CurrencyNotEnoughUI/closeBtn");
    }
    CurrencyNotEnoughUI::Open(14);
    EXPECT_FALSE(UIMgr::IsOpen(UIDef::CurrencyNotEnoughUI));
}

TEST(ShopDialogs, ExplainGoldAndStone)
{
    TestGame game;
    PlayerData::SetGoldCeiling(5000);
    PlayerData::SetCurrentGold(1250);
    ItemInfoUI::Open(PlayerDataType::CurrentGold);
    game.Step(0.5);
    EXPECT_TRUE(game.Text("ItemInfoUI/resourcesCurrentCount").find("1250") != std::string::npos);
    game.Picture("ItemInfoUI_gold");
    game.Tap("ItemInfoUI/closeBtn");

    ItemInfoUI::Open(PlayerDataType::CurrentStone);
    EXPECT_EQ(game.Text("ItemInfoUI/title"), L10NMgr::GetText(24600001));
    game.Step(0.5);
    game.Picture("ItemInfoUI_stone");
    game.Tap("ItemInfoUI/closeBtn");
    ItemInfoUI::Open(PlayerDataType::CurrentGem);
    EXPECT_FALSE(UIMgr::IsOpen(UIDef::ItemInfoUI));
}
