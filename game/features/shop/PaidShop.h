#pragma once
#include <cstdint>
#include <memory>
#include <vector>

#include "engine/core/Event.h"

struct PurchaseData;
namespace GameProto {
class Shop_list_data;
}

// Something that is sold for money, with the number that this player has bought.
struct PaidGoodsItemData {
    const PurchaseData* tableData = nullptr;
    int32_t currentPurchases = 0;

    bool IsSoldOut() const;
};

// What the shop sells for money.
class PaidShop {
public:
    using PaidGoods = std::shared_ptr<PaidGoodsItemData>;

    static std::vector<PaidGoods> PaidGoodsList();  // that can still be had; land is sold where it lies
    // Gives what has been paid for. The goods are in the server's own copy of the game already.
    static void Deliver(int32_t productId);
    static engine::Event<PaidGoodsItemData&>& Event_BuyPaidGoodsSucceed();

    // ---- from one start to the next
    static void LoadPaidGoods(const GameProto::Shop_list_data* serverData);
    static void LoadPaidGoodsFromCache();
    static void SavePaidGoods();
};
