#pragma once
#include <memory>
#include <vector>

#include "game/features/shop/CommonShopGameData.h"
#include "game/features/shop/LimitShop.h"
#include "game/features/shop/PaidShop.h"
#include "game/features/shop/ShopDelivery.h"

namespace GameProto {
class Shop_data;
class Shop_item_data;
enum Shop_type : int;
}  // namespace GameProto

// What the shop sells: for the game's own currencies eggs, chests and buildings, which it always has, and the goods of
// the day; for money gems and month cards. Task stars open one thing after the other, and each is new until the player
// has looked at it.
class ShopUIModel : public LimitShop, public PaidShop, public ShopDelivery {
public:
    using Offer = std::shared_ptr<CommonShopGameData>;
    using List = std::vector<Offer>;

    static void LoadGameDataFromServer(const GameProto::Shop_data& serverData);
    static void LoadGameDataFromCache();  // as the last full save left it
    static void SaveAllShopData();

    // ---- what is offered, by the stars that it needs
    static List EggShopList();
    static List BuildingShopList();            // and chests
    static List GetCurrentLevelShop();         // of the chapter
    static List GetCurrntFestivalLevelShop();  // of the festival's island
    static void ClearMajorFestivalsShop(int32_t island);
    static void DeliverFestivalGoods();  // what was bought there and has not arrived yet
    static int32_t GetEggShopCanClickCount();
    static int32_t GetBuildingShopCanClickCount();
    static bool IsKnown(int32_t objectId);  // some goods wait until the player has met them; 0 is always known

    static void RequestServerChangeShopItemState(CommonShopGameData& item);  // the player has looked at it
    // False when it cannot be had or paid, and while the server has yet to agree.
    static bool BuyGoods(CommonShopGameData& item);
    using LimitShop::BuyGoods;
    static void ReportPurchase(const GameProto::Shop_item_data& item, GameProto::Shop_type shop, const Goods& bought);

    static engine::Event<>& Event_RefreshRedPoint();  // what is new has changed
    static engine::Event<>& Event_RefreshPrice();     // prices, or the goods of the day
};
