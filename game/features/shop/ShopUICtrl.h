#pragma once
#include <vector>

#include "game/map/widgets/MapObjectMsgUI.h"

class ActivityTagComponent;
class GemBar;
class GoldBar;
class LimitTagComponent;
class MapObject;
class PayTagComponent;
class PageTab;
class ShopTagComponent;
class StoneBar;

// The pages of the shop, as links into the game number them too.
enum class ShopTag { LimitShop, LevelShop, EggShop, CommonShop, PaidGoodsShop, FestivalShop, ActivityShop };

// The shop: a page for each kind of goods, the last one open again. Who needs something is led to its page:
//     ShopUICtrl::Open(ShopTag::EggShop);
// What was bought flies onto the island when the shop closes and the player can see it.
class ShopUICtrl : public UIBase {
public:
    static void Open(ShopTag tag);

    // The one way to the till: gems are spent only after a second look, for they are hard to come by. Whoever sells
    // says when it is sold, and the price flies from its tag.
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
    Node* back = nullptr;  // between the tabs of closed pages and that of the open one
    Button* closeButton = nullptr;
    PageTab *limitTab = nullptr, *eggTab = nullptr, *activityTab = nullptr, *buildTab = nullptr, *purchaseTab = nullptr;
    LimitTagComponent* limitTagComponent = nullptr;
    ShopTagComponent* commonTagComponent = nullptr;
    ActivityTagComponent* activityTagComponent = nullptr;
    PayTagComponent* payTagComponent = nullptr;
    Node* hourglass = nullptr;  // beside the time, where there is one
    Label* limitTimeText = nullptr;
    GoldBar* goldBar = nullptr;
    StoneBar* stoneBar = nullptr;
    GemBar* gemBar = nullptr;

    ShopTag currentTag = ShopTag::LimitShop;
    std::vector<Ref<MapObject>> delivered;
};
