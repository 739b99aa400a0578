#include <network.pb.h>

#include "game/core/PlayerData.h"
#include "game/features/activities/PurchaseSpecialItemUICtrl.h"
#include "game/features/activities/SpecialGoodsModel.h"
#include "game/features/shop/LimitedTimePackageModel.h"
#include "game/features/shop/MonthlyRewardActivationUICtrl.h"
#include "game/map/loot/TrophyBallMgr.h"
#include "game/map/MapMgr.h"
#include "game/purse/BackpackModel.h"
#include "game/purse/ComUtil.h"
#include "game/tables/CommonRows.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "tests/game/map/SmallMap.h"

using Package = LimitedTimePackageModel;

namespace {

constexpr int32_t chips = DirectModificationDataID::Chip;

void Offer(TestGame& game, int32_t price, int32_t seconds)
{
    GameProto::Get_limited_time_package_response offer;
    offer.set_status(GameProto::GAME_COMMON_STATUS_SUCCESS);
    auto& data = *offer.mutable_current_data();
    data.set_id(1);
    data.set_need_diamond(uint32_t(price));
    data.set_duration(uint32_t(seconds));
    for (uint32_t id : {1u, 50102u}) {
        auto& reward = *data.add_reward();
        reward.set_id(id);
        reward.set_count(id == 1 ? 500 : 1);
    }
    game.server.Reply(offer);
    Package::LoadGameDataFromServer();
    game.Step(0.1);
}

void ReplyBought(TestGame& game)
{
    GameProto::Exchange_limited_time_package_response bought;
    bought.set_status(GameProto::GAME_COMMON_STATUS_SUCCESS);
    auto& gold = *bought.add_reward_item();
    gold.set_id(1);
    gold.set_count(500);
    bought.mutable_floating()->add_include_objects()->set_id(50102);
    game.server.Reply(bought);
}

}  // namespace

TEST(GemOffers, SpecialGoodsAreBoughtOnceATap)
{
    SmallMap game({"..", ".."});
    PlayerData::SetCurrentGem(100);
    int32_t before = BackpackModel::GetCount(chips);
    PurchaseSpecialItemUICtrl::Open(chips);
    game.Step(1.5);
    game.Picture("PurchaseSpecialItemUI");
    game.Tap("PurchaseSpecialItemUI/itemArray_2/purchaseButton");
    EXPECT_TRUE(UIMgr::IsOpen(UIDef::ShopUI)) << "the shop did not open, though the player has too few gems";
    UIMgr::HideUI(UIDef::ShopUI);
    game.Tap("PurchaseSpecialItemUI/itemArray_0/purchaseButton");
    EXPECT_EQ(BackpackModel::GetCount(chips), before + 10);
    EXPECT_EQ(PlayerData::CurrentGem(), 72);
}

TEST(GemOffers, ASecondPackCanBeBoughtBeforeTheFirstArrives)
{
    SmallMap game({"..", ".."});
    VariableData& goods = game.Row<VariableData>(chips);
    goods.cost = {30, 40, 50};
    PlayerData::SetCurrentGem(100);
    int32_t before = BackpackModel::GetCount(chips);
    PurchaseSpecialItemUICtrl::Open(chips);
    game.Step(1.5);
    for (int tap = 0; tap < 2; tap++) {
        for (int pack : {0, 1}) {
            game.driver->Tap(Format("PurchaseSpecialItemUI/itemArray_{0}/purchaseButton", pack));
        }
    }
    game.Step(1);
    EXPECT_EQ(BackpackModel::GetCount(chips), before + goods.lootNum[0] + goods.lootNum[1]);
    EXPECT_EQ(PlayerData::CurrentGem(), 30);
}

TEST(GemOffers, GoodsAndPriceAreThoseOfThePackThatTheServerHasSold)
{
    SmallMap game({"..", ".."});
    const VariableData& goods = *TableDataMgr::GetSingleVariableData(chips);
    PlayerData::SetCurrentGem(1000);
    int32_t before = BackpackModel::GetCount(chips);
    GameProto::Buy_special_item_response sold;
    sold.set_status(GameProto::GAME_COMMON_STATUS_SUCCESS);
    sold.set_item_id(chips);
    sold.set_index(1);
    game.server.Reply(sold);
    SpecialGoodsModel::Buy(chips, 2, [](int32_t, int32_t) {});
    game.Step(0.1);
    EXPECT_EQ(BackpackModel::GetCount(chips), before + goods.lootNum[1]);
    EXPECT_EQ(PlayerData::CurrentGem(), 1000 - goods.cost[1]);
}

TEST(GemOffers, AParcelIsPaidAndUnpackedOnce)
{
    SmallMap game({"..", ".."});
    PlayerData::SetGoldCeiling(5000);
    PlayerData::SetCurrentGold(4900);
    PlayerData::SetCurrentGem(80);
    Offer(game, 80, 14400);
    int32_t spent = MapMgr::CostDiamondTotal(), gold = PlayerData::CurrentGold();
    game.Show("LimitedTimePackageUI");
    game.Step(0.5);
    game.Picture("LimitedTimePackageUI");
    ReplyBought(game);
    game.Tap("LimitedTimePackageUI/exchangeButton");
    game.Step(0.5);
    EXPECT_EQ(PlayerData::CurrentGem(), 0);
    EXPECT_EQ(PlayerData::CurrentGold(), gold + 500) << "full storehouses kept paid gold out";
    EXPECT_EQ(MapMgr::CostDiamondTotal(), spent) << "the parcel's price counts for new land";
    EXPECT_EQ(TrophyBallMgr::BaseCampTrophyBallList().size(), 1u);
    EXPECT_FALSE(Package::CurrentData());
}

// The server answers with the status 0 when it has done nothing. The connection stands, and the game goes on.
TEST(GemOffers, AParcelCanBeBoughtAfterAFailureOnceItIsShownAgain)
{
    SmallMap game({"..", ".."});
    PlayerData::SetCurrentGem(80);
    Offer(game, 80, 14400);
    game.Show("LimitedTimePackageUI");
    game.server.Reply(GameProto::Exchange_limited_time_package_response());
    ReplyBought(game);
    for (int tap = 0; tap < 2; tap++) {
        game.Tap("LimitedTimePackageUI/exchangeButton");
        game.Step(0.5);
        EXPECT_EQ(PlayerData::CurrentGem(), 80);
    }
    UIMgr::HideUI(UIDef::LimitedTimePackageUI);
    game.Show("LimitedTimePackageUI");
    game.Tap("LimitedTimePackageUI/exchangeButton");
    game.Step(0.5);
    EXPECT_EQ(PlayerData::CurrentGem(), 0);
    EXPECT_FALSE(Package::CurrentData());
}

TEST(GemOffers, AParcelDisappearsWhenItsTimeIsOver)
{
    SmallMap game({"..", ".."});
    int over = 0;
    Package::Event_EndOfCountdown().Add([&] { over++; });
    PlayerData::SetCurrentGem(79);
    Offer(game, 80, 30);
    Offer(game, 80, 60);
    game.Show("LimitedTimePackageUI");
    game.Tap("LimitedTimePackageUI/exchangeButton");
    EXPECT_TRUE(UIMgr::IsOpen(UIDef::CurrencyNotEnoughUI));
    game.Step(40);
    EXPECT_EQ(over, 0) << "the replaced parcel's countdown went on";
    game.Step(25);
    EXPECT_EQ(over, 1);
    EXPECT_FALSE(UIMgr::IsOpen(UIDef::LimitedTimePackageUI));
}

TEST(GemOffers, AMonthCardBeginsWithACelebration)
{
    TestGame game;
    MonthlyRewardActivationUICtrl::Open("week_card_1");
    game.Step(2.5);
    EXPECT_TRUE(UIMgr::IsOpen(UIDef::MonthlyRewardActivationUI));
    game.Picture("MonthlyRewardActivationUI");
    game.Step(2.5);
    EXPECT_FALSE(UIMgr::IsOpen(UIDef::MonthlyRewardActivationUI));
}
