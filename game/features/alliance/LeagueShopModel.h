#pragma once
#include <cstdint>
#include <vector>

#include "engine/core/Event.h"

namespace GameProto {
class Alliance_shop_data;
}
struct LeagueShopData;

// The shop that each member of an alliance has, for alliance coins. Its goods are drawn at random on this device
// and kept by the server. Each can be bought once. They are replaced every week for free, or at once for a fee.
class LeagueShopModel {
public:
    struct LeagueShopItemData {
        const LeagueShopData* data = nullptr;
        bool isBuy = false;
    };
    static constexpr int32_t REFRESH_COUNT = 15;

    // Draws the first goods when the server has no shop for the player yet (null).
    static void InitServerData(const GameProto::Alliance_shop_data* saved);

    static const std::vector<LeagueShopItemData>& RefreshList();
    // `shown` is the offer that the player has seen at this index. False, and nothing is paid, if it was sold or
    // replaced meanwhile, or if the player cannot pay or is not on his island.
    static bool BuyLeagueShopObject(int32_t index, const LeagueShopData& shown);

    static int32_t CurrentTime();   // seconds until the next free refresh; 0 when it is due
    static int32_t CostCount();     // alliance coins for a refresh that is not free
    static bool RefreshShopData();  // false when the player cannot pay

    static inline engine::GameEvent<> Event_Refresh;  // the goods were replaced, or one was bought
};
