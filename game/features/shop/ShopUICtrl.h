#pragma once
#include <vector>

#include "game/map/widgets/MapObjectMsgUI.h"

class ActivityTagComponent;
class CurrencyBar;
class GemBar;
class LimitTagComponent;
class MapObject;
class PayTagComponent;
class PageTab;
class ShopTagComponent;

// The pages of the shop. Links into the game use the same numbers.
enum class ShopTag { LimitShop, LevelShop, EggShop, CommonShop, PaidGoodsShop, FestivalShop, ActivityShop };

// The shop, with a page for each kind of goods. It opens at the page that a caller asks for, or at the last one:
//     ShopUICtrl::Open(ShopTag::EggShop);
// Bought goods fly onto the island when the shop closes, so that the player sees them arrive.
class ShopUICtrl : public UIBase {
public:
    static void Open(ShopTag tag);

    // All purchases in the shop go through Sell. A price in gems has to be confirmed in a dialog. `buy` makes the
    // purchase and calls `sold` when it has succeeded; then the price flies away from `tag`.
    using Buy = std::function<void(std::function<void()> sold)>;
    static void Sell(const MapObjectMsgUI::Article& article, const Component& tag, const Buy& buy);

    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow() override;
    void OnHide() override;
    void Update() override;

    void RefrshUI(ShopTag tag);

private:
    struct Page;
    static const std::vector<Page>& Pages();
    void RefreshUI();
    void RefreshRedPoint();
    void RefreshTabLocked();
    void OnTabClick(const Page& page);
    void FlyToIsland();

    Node* background = nullptr;
    // The panel's background: the tabs of closed pages are behind it, the tab of the open page is in front.
    Node* back = nullptr;
    Button* closeButton = nullptr;
    PageTab *limitTab = nullptr, *eggTab = nullptr, *activityTab = nullptr, *buildTab = nullptr, *purchaseTab = nullptr;
    LimitTagComponent* limitTagComponent = nullptr;
    ShopTagComponent* commonTagComponent = nullptr;
    ActivityTagComponent* activityTagComponent = nullptr;
    PayTagComponent* payTagComponent = nullptr;
    Node* hourglass = nullptr;  // beside limitTimeText
    Label* limitTimeText = nullptr;
    CurrencyBar* goldBar = nullptr;
    CurrencyBar* stoneBar = nullptr;
    GemBar* gemBar = nullptr;

    ShopTag currentTag = ShopTag::LimitShop;
    std::vector<Ref<MapObject>> delivered;
};
