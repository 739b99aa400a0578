#pragma once
#include <cstdint>

#include "engine/core/Dict.h"

class CommonShopGameData;
class LimitShopData;
namespace GameProto {
class Shop_item_data;
enum Shop_operate : int;
}  // namespace GameProto

// The goods of the shop, in the client's own records and in the server's messages. As with map objects, a negative
// number throws std::out_of_range.
class ShopMessages {
public:
    static GameProto::Shop_item_data CovertCommonShopData(const CommonShopGameData& shopData);
    static GameProto::Shop_item_data CovertLimitShopData(const LimitShopData& shopData);
    static LimitShopData CovertLimitShopServerData(const GameProto::Shop_item_data& data, int32_t pos);

    // Tell the server what has become of the places that change: one has another state; all were filled anew.
    static void RequesetChangeLimitshopData(GameProto::Shop_operate operate, const LimitShopData& shopData);
    static void CreateLmitShopSendData(const engine::Dict<int32_t, LimitShopData>& limitDataDic);
};
