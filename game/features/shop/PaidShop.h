#pragma once
#include <cstdint>
#include <memory>
#include <vector>

#include "engine/core/Event.h"

struct PurchaseData;
namespace GameProto {
class Shop_list_data;
}

// Goods that are sold for money, and how often this player has bought them.
struct PaidGoodsItemData {
    const PurchaseData* tableData = nullptr;
    int32_t currentPurchases = 0;

    bool IsSoldOut() const;
};

// The goods that the shop sells for money.
class PaidShop {
public:
    using PaidGoods = std::shared_ptr<PaidGoodsItemData>;

    // All that are not sold out, except land, which is sold on the map.
    static std::vector<PaidGoods> PaidGoodsList();
    // Gives the player what has been paid for. The server has already added the goods to its own copy of the game.
    static void Deliver(int32_t productId);
    static inline engine::GameEvent<PaidGoodsItemData&> Event_BuyPaidGoodsSucceed;

    // ---- loading and saving
    static void LoadPaidShopData(const GameProto::Shop_list_data* serverData);
    static void LoadPaidShopDataFromCache();
    static void SavePaidShopData();
};
