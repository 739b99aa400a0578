#pragma once
#include <cstdint>
#include <memory>
#include <vector>

#include "engine/core/Event.h"

struct PurchaseData;
namespace GameProto {
class Server_send_purchase_rewared;
class Shop_list_data;
}  // namespace GameProto

// Something that is sold for money, with the number that this player has bought.
struct PaidGoodsItemData {
    const PurchaseData* tableData = nullptr;
    int32_t currentPurchases = 0;

    bool IsSoldOut() const;
};

// What the shop sells for money, and its delivery once the server has seen the payment.
class PaidShop {
public:
    using PaidGoods = std::shared_ptr<PaidGoodsItemData>;

    static std::vector<PaidGoods> PaidGoodsList();  // that can still be had; land is sold where it lies
    static void BuyPaidGoods(int32_t productId);    // gives what has been paid for
    static engine::Event<PaidGoodsItemData&>& Event_BuyPaidGoodsSucceed();

    // The server's word that something was paid. The goods are in its own copy of the game already.
    static void PurchaseSucceed(const GameProto::Server_send_purchase_rewared& delivery);

    // ---- from one start to the next
    static void LoadPaidGoods(const GameProto::Shop_list_data* serverData);
    static void LoadPaidGoodsFromCache();
    static void SavePaidGoods();
};
