#include "game/purse/Currency.h"

#include <network.pb.h>

#include "game/account/AntiAddictionMgr.h"
#include "game/core/PlayerData.h"
#include "game/features/payments/PurchaseMgr.h"
#include "game/features/shop/ShopUIModel.h"
#include "game/features/vip/VIPModel.h"
#include "game/map/entities/MapObject.h"
#include "game/purse/ComUtil.h"
#include "game/storage/LocalCache.h"
#include "game/tables/CommonRows.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/ShopRows.h"
#include "server/Purse.h"
#include "tests/AskServer.h"
#include "tests/game/map/SmallMap.h"

using ID = DirectModificationDataID;

namespace {

constexpr int32_t pearls = 20, heap = 10201, egg = 50101, star = 10101, gemParcel = 101;

int32_t Held(int32_t currency) { return ComUtil::GetDirectModificationDataCount(currency); }

// An island where everything has to do with one currency: taps give it, parcels bring it, all shops sell for it.
struct Island : SmallMap {
    explicit Island(int32_t currency) : SmallMap({"h...", "....", "....", "...."}, {{'h', heap}})
    {
        Row<VariableData>(currency);
        Row<TapEventData>(heap) = {
            .id = heap, .outputType = 2, .itemType = currency, .outputCount = {5, 5}, .clickTimes = {9, 9}};
        Row<PurchaseData>(gemParcel).reward = {currency, 100, star, 1};
        Row<ShopData>(1) = {.id = 1, .index = egg, .type = 3, .price = 10, .currency = currency};
        for (int32_t position = 1; position <= 4; position++) {
            Row<TimedShopData>(position) = {
                .id = position, .pos = position, .weight = 100000, .basePrice = 20, .currency = currency};
            Row<TimedShopData>(position).items.defaultLoot = {1, star, 0};
        }
        Row<RandomShopData>(1) = {
            .id = 1, .index = "10101", .weight = 100000000, .number = 1, .basePrice = 30, .currency = currency};
        Build();
        LocalCache::Init(PlayerData::UserID());
        AntiAddictionMgr::Initialize(true, true);
        ShopUIModel::LoadGameDataFromServer({});
        VIPModel::RegistrationEvent();
        VIPModel::InitDataFromServer();
        Step(0.5);
        VIPModel::RefreshVipData();
        PlayerData::SetGoldCeiling(5000);
        PlayerData::SetStoneCeiling(5000);
        ComUtil::ChangeDirectModificationData(currency, AtTheServer(currency) - Held(currency));
    }
    int32_t AtTheServer(int32_t currency) { return int32_t(purse::Held(GameAtTheServer(server), currency)); }
    // Tries to buy one thing in each shop, and tells for each whether that worked.
    std::vector<bool> Buy()
    {
        auto offers = ShopUIModel::EggShopList();
        auto sold = std::ranges::find(offers, egg, [](const auto& one) { return one->ShownObject(); });
        (*sold)->state = ShopItemState::Unlocked;
        return {ShopUIModel::BuyGoods(**sold), ShopUIModel::BuyGoods(LimitShopData(ShopUIModel::LimitDataDic().At(1))),
                VIPModel::BuyVIPShopObject(0, *VIPModel::RefreshList().at(0).data)};
    }
};

TEST(Currency, EachCanBeWonAndSpentEverywhereHereAndAtTheServer)
{
    for (int32_t currency : {int32_t(pearls), int32_t(ID::Gold), int32_t(ID::Stone), int32_t(ID::Gem),
                             int32_t(ID::EvolutionaryMaterial), int32_t(ID::Chip), int32_t(ID::UnionCurrency)}) {
        SCOPED_TRACE(currency);
        Island game(currency);
        int32_t before = Held(currency);
        game.At(0, 3)->tap.ClickOutPut();
        EXPECT_EQ(Held(currency), before + 5);

        PurchaseMgr::StartPurchase(*TableDataMgr::GetSinglePurchaseData(gemParcel));
        game.Step(1);
        int32_t gems = currency == ID::Gem ? TableDataMgr::GetSinglePurchaseData(gemParcel)->diamondCount : 0;
        EXPECT_EQ(Held(currency), before + 105 + gems);

        EXPECT_EQ(game.Buy(), std::vector<bool>(3, true));
        EXPECT_EQ(Held(currency), before + 45 + gems);
        ComUtil::ChangeDirectModificationData(currency, 9 - Held(currency));
        EXPECT_EQ(game.Buy(), std::vector<bool>(3, false)) << "a shop sold for less than its price";
        ComUtil::ChangeDirectModificationData(currency, before + 36 + gems);

        ComUtil::AddPlayerData({{currency, 7}}, {.tellsServer = true});
        game.Step(0.5);
        EXPECT_EQ(Held(currency), before + 52 + gems);
        EXPECT_EQ(game.AtTheServer(currency), Held(currency));
    }
}

TEST(Currency, EachHasANameAndAnIcon)
{
    TestGame game;
    for (int32_t id = 1; id < 100; id++) {
        const VariableData* row = TableDataMgr::GetSingleVariableData(id);
        EXPECT_EQ(row != nullptr, Currency::Find(id).has_value()) << id;
        if (!row) continue;
        for (int32_t text : {row->name, row->describe}) {
            EXPECT_FALSE(L10NMgr::GetText(text).empty()) << id << " has no name or no description in VariableDataTable";
        }
        const std::string icon = ComUtil::GetSprite(id)->name;
        EXPECT_TRUE(engine::Sprites::Exists(icon)) << "there is no " << icon << " for " << id;
    }
}

}  // namespace
