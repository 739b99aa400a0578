#pragma once
#include "game/map/widgets/MapObjectMsgUI.h"
#include "game/purse/ShopWindow.h"

class ActivityTagComponent;
class LimitTagComponent;
class PayTagComponent;
class PageTab;
class ShopTagComponent;

// The shop, with a page for each kind of goods. ShopWindow::Open shows it.
class ShopUICtrl : public ShopWindow {
public:
    // All purchases in the shop go through Sell, except goods of the day and those for money. A price in gems has to be
    // confirmed in a dialog. `buy` makes the purchase and calls `sold` when it has succeeded; then a tip appears. A
    // price that needed no dialog flies away from `tag`.
    using Buy = std::function<void(std::function<void()> sold)>;
    static void Sell(const MapObjectMsgUI::Article& article, const Component& tag, const Buy& buy);

    void OnCreate() override;
    void OnShow() override;
    void Update() override;

    void RefrshUI(ShopTag tag, int32_t missing) override;

private:
    struct Page;
    static const std::vector<Page>& Pages();
    void RefreshUI(int32_t missing = 0);
    void RefreshRedPoint();
    void RefreshTabLocked();
    void OnTabClick(const Page& page);

    // The panel's background: the tabs of closed pages are behind it, the tab of the open page is in front.
    Node* FIELD(back);
    PageTab *FIELD(limitTab), *FIELD(eggTab), *FIELD(activityTab), *FIELD(buildTab), *FIELD(purchaseTab);
    LimitTagComponent* FIELD(limitTagComponent);
    ShopTagComponent* FIELD(commonTagComponent);
    ActivityTagComponent* FIELD(activityTagComponent);
    PayTagComponent* FIELD(payTagComponent);
    Node* FIELD(hourglass);  // beside the times
    Label *FIELD(limitTimeText), *FIELD(activityShopCountdown), *FIELD(activityRefreshTime);

    ShopTag currentTag = ShopTag::LimitShop;
};
