#pragma once
#include <cstdint>
#include <vector>

#include "engine/core/Event.h"

namespace GameProto {
class Vip_shop_data;
}
struct RandomShopData;

// The VIP shop. The VIP level opens its places, and in each lies something that can be bought once. All of it is
// exchanged every few hours for nothing, or at once for gems; every eleventh time brings excellent things alone.
class VIPShop {
public:
    struct VipShopItemData {
        const RandomShopData* data = nullptr;
        bool isBuy = false;
    };
    static const std::vector<VipShopItemData>& RefreshList();
    static bool BuyVIPShopObject(int32_t index, const RandomShopData& shown);  // false when that is gone, or too dear

    static int32_t CurrentTime();         // seconds until a refresh costs nothing
    static int32_t RefreshNeedDiamond();  // what it costs until then
    static int32_t RefreshAllMount();     // how many there were since the last with excellent things alone
    static bool RefreshVipData();         // false when the player cannot pay

    // The next VIP level with more places, 0 after the last one, and how many it has.
    static int32_t GetNextOpenLevel();
    static int32_t GetNextOpenLevelStoreField();

    // The player has not yet seen the places from this one on open.
    static int32_t LockAnimationStartIndexMount();
    static void SeeNewPlaces();

    static engine::Event<>& Event_RefreshTimeChange();
    static engine::Event<bool>& Event_VIPRefresh();  // other things, or (false) more places

protected:
    static void LoadShop(const GameProto::Vip_shop_data& saved);
    static void OpenPlaces();  // those that the VIP level has by now
};
