#pragma once
#include <optional>
#include <string>

#include "engine/core/Dict.h"
#include "engine/core/Event.h"
#include "game/features/shop/LimitShopData.h"

namespace GameProto {
class Shop_list_data;
}

// The limited shop: four places whose goods change every day and are few in number. The fourth place holds a gift,
// which unlocks once the other three are sold out.
class LimitShop {
public:
    static constexpr int32_t FIRST_POSITION = 1, LAST_POSITION = 4;

    // By TimedShopData id, in the order of the places.
    static const engine::Dict<int32_t, LimitShopData>& LimitDataDic();
    static std::string GetLimitShopTime();  // time left until the next goods; replaces goods whose day is over

    static bool BuyGoods(const LimitShopData& shown);  // false when the goods are gone or the player cannot pay
    static void ChangeLimitItemState(int32_t id, ShopItemState state);
    static int32_t GetSoldOutCount();
    static inline engine::GameEvent<int32_t> Event_PlaySoldoutAnim;  // passes the place that has sold out

    // ---- loading and saving; loading replaces yesterday's goods
    static void LoadLimitShop(const GameProto::Shop_list_data* serverData);
    static void InitializeLimitShopFromCache();
    static void SaveLimitShop();

private:
    static void GenerateNewLimitShopData();
    static std::optional<LimitShopData> ReturnLimitShopData(int32_t position);
    static void UpdateLimitBuyCount(LimitShopData& goods);
    static void ReplaceExpired();
};
