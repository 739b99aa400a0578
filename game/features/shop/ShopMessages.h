#pragma once
#include <cstdint>

#include "engine/core/Dict.h"

class CommonShopGameData;
class LimitShopData;
namespace GameProto {
class Shop_item_data;
enum Shop_operate : int;
}  // namespace GameProto

// Converts the shop's goods between the client's records and the server's messages. As with map objects, a negative
// number throws std::out_of_range.
class ShopMessages {
public:
    static GameProto::Shop_item_data CovertCommonShopData(const CommonShopGameData& shopData);
    static GameProto::Shop_item_data CovertLimitShopData(const LimitShopData& shopData);
    static LimitShopData CovertLimitShopServerData(const GameProto::Shop_item_data& data, int32_t pos);

    // Tell the server about the limited shop: one place has changed its state, or all places have new goods.
    static void RequesetChangeLimitshopData(GameProto::Shop_operate operate, const LimitShopData& shopData);
    static void CreateLmitShopSendData(const engine::Dict<int32_t, LimitShopData>& limitDataDic);
};
