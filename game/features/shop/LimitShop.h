#pragma once
#include <optional>
#include <string>

#include "engine/core/Dict.h"
#include "engine/core/Event.h"
#include "game/features/shop/LimitShopData.h"

namespace GameProto {
class Shop_list_data;
}

// The four places of the shop whose goods change every day, and of which there are only a few. The last one costs
// nothing, and opens once the others are sold out.
class LimitShop {
public:
    static constexpr int32_t FIRST_POSITION = 1, LAST_POSITION = 4;

    static const engine::Dict<int32_t, LimitShopData>& LimitDataDic();  // by their rows, in the order of the places
    static std::string GetLimitShopTime();                              // until the next goods, which it brings

    static bool BuyGoods(const LimitShopData& shown);  // false when that cannot be had any more, or not be paid
    static void ChangeLimitItemState(int32_t id, ShopItemState state);
    static int32_t GetSoldOutCount();
    static engine::Event<int32_t>& Event_PlaySoldoutAnim();  // the place

    // ---- from one start to the next; what is of yesterday is replaced
    static void LoadLimitShop(const GameProto::Shop_list_data* serverData);
    static void InitializeLimitShopFromCache();
    static void SaveLimitShop();

private:
    static void GenerateNewLimitShopData();
    static std::optional<LimitShopData> ReturnLimitShopData(int32_t position);
    static void UpdateLimitBuyCount(LimitShopData& goods);
    static void ReplaceOld();
};
