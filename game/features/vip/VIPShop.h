#pragma once
#include <cstdint>
#include <vector>

#include "engine/core/Event.h"

namespace GameProto {
class Vip_shop_data;
}
struct RandomShopData;

// The VIP shop. The VIP level decides how many places it has, and each place sells its goods once. A refresh replaces
// all goods; it is free every four hours and costs gems in between. Every eleventh refresh brings only excellent goods.
class VIPShop {
public:
    struct VipShopItemData {
        const RandomShopData* data = nullptr;
        bool isBuy = false;
    };
    static const std::vector<VipShopItemData>& RefreshList();
    // Buys the goods of one place. `shown` is what the player sees there. False when it is gone or the player cannot
    // pay.
    static bool BuyVIPShopObject(int32_t index, const RandomShopData& shown);

    static int32_t CurrentTime();         // seconds until the next free refresh; 0 when it is available
    static int32_t RefreshNeedDiamond();  // gems for a refresh that is not free
    static int32_t RefreshAllMount();     // refreshes since the last one that brought only excellent goods
    static bool RefreshVipData();         // false when the player cannot pay or the shop is not loaded yet

    // The next VIP level that has more places, and its number of places. When there is none: 0, and the player's own
    // number of places.
    static int32_t GetNextOpenLevel();
    static int32_t GetNextOpenLevelStoreField();

    // The first place that the player has not seen unlocked yet. SeeNewPlaces marks all places as seen.
    static int32_t LockAnimationStartIndexMount();
    static void SeeNewPlaces();

    // ---- a copy on this device; at each login the shop comes from the server
    static void SaveVIPShopData();
    static void LoadFromCache();  // only what is counted

    static inline engine::GameEvent<> Event_RefreshTimeChange;
    static inline engine::GameEvent<bool> Event_VIPRefresh;  // true: all goods are new; false: perhaps more places

protected:
    static void LoadFromServer(const GameProto::Vip_shop_data& saved);
    static void OpenPlaces();  // fills places that the VIP level has added
};
