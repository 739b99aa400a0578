#pragma once
#include <cstdint>
#include <vector>

#include "engine/core/Event.h"

namespace GameProto {
class Alliance_shop_data;
}
struct LeagueShopData;

// The shop that an alliance opens to each of its members, mostly for the alliance's own currency. Its goods are drawn
// here, each to be bought once, and exchanged every week for nothing or at once for a fee. The server keeps them.
class LeagueShopModel {
public:
    struct LeagueShopItemData {
        const LeagueShopData* data = nullptr;
        bool isBuy = false;
    };
    static constexpr int32_t REFRESH_COUNT = 15;

    // Without anything saved, it draws the first goods.
    static void InitServerData(const GameProto::Alliance_shop_data& saved);

    static const std::vector<LeagueShopItemData>& RefreshList();
    static bool BuyLeagueShopObject(int32_t index, const LeagueShopData& shown);  // false when it cannot be had

    static int32_t CurrentTime();   // seconds until a refresh costs nothing
    static int32_t CostCount();     // what it costs until then
    static bool RefreshShopData();  // false when the player cannot pay

    static engine::Event<>& Event_Refresh();  // other goods, or one less
};
