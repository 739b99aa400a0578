#pragma once
#include <functional>
#include <memory>
#include <vector>

#include "game/features/shop/CommonShopGameData.h"
#include "game/features/shop/LimitShop.h"
#include "game/features/shop/PaidShop.h"
#include "game/purse/ShopDelivery.h"

namespace GameProto {
class Shop_data;
class Shop_item_data;
enum Shop_type : int;
}  // namespace GameProto

// What the shop sells. Eggs, chests and buildings, which it always has, and the goods of the day are paid for with the
// game's own currencies; gems and month cards cost money. Goods unlock one after the other as the player collects task
// stars, and are new until the player has looked at them.
class ShopUIModel : public LimitShop, public PaidShop, public ShopDelivery {
public:
    using Offer = std::shared_ptr<CommonShopGameData>;
    using List = std::vector<Offer>;

    static void LoadGameDataFromServer(const GameProto::Shop_data& serverData);
    static void LoadGameDataFromCache();  // as the last full save left it
    static void SaveAllShopData();

    // ---- what is offered. Eggs, buildings and chests are sorted by the task stars that unlock them
    static List EggShopList();
    static List BuildingShopList();            // buildings and chests
    static List GetCurrentLevelShop();         // what the chapter in play sells
    static List GetCurrntFestivalLevelShop();  // what the festival's island in play sells
    static void ClearMajorFestivalsShop(int32_t island);
    static bool IsBuyingActivityShop();  // a purchase on the festival's island waits for the server
    // Delivers goods that were bought on the festival's island and have not arrived yet.
    static void DeliverFestivalGoods();
    static int32_t GetEggShopCanClickCount();
    static int32_t GetBuildingShopCanClickCount();

    static void RequestServerChangeShopItemState(CommonShopGameData& item);  // the player has looked at new goods
    // False when the goods cannot be bought or paid for, and always on a festival's island, where the server has to
    // agree first; then soldLater is called.
    static bool BuyGoods(CommonShopGameData& item, const std::function<void()>& soldLater = [] {});
    using LimitShop::BuyGoods;
    // While this is set, a tap does not buy goods of the day, because a question about them is about to open.
    static bool IsOpeningEnsureUI();
    static void SetIsOpeningEnsureUI(bool isOpening);
    static void ReportPurchase(const GameProto::Shop_item_data& item, GameProto::Shop_type shop, const Goods& bought);

    static inline engine::GameEvent<> Event_RefreshRedPoint;  // goods have become new, or are new no longer
    static inline engine::GameEvent<> Event_RefreshPrice;     // prices, locks or the goods of the day have changed
};
