#pragma once
#include "game/ui/UIBase.h"

class GemBar;
class VIPPrivilegePage;
class VIPShopItem;
struct RandomShopData;

// The VIP panel: the player's level with the way to the next one, the VIP shop, and what the levels are worth.
class VIPUICtrl : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow() override;
    void Update() override;

private:
    void RefreshLevel();
    void RefreshShop(bool playRefreshAnimation);
    void RefreshAllMountChange(bool playAnimation);
    void ShowPlace(VIPShopItem& row, int32_t index);
    void RefreshVipShop();
    Routine AnnounceExcellent();
    void Buy(const VIPShopItem& row);

    Node* background = nullptr;
    Button *closeButton = nullptr, *promoteButton = nullptr, *morePrerogativButton = nullptr;
    Image* vipImage = nullptr;
    Label *vipText = nullptr, *expText = nullptr;
    VeliskSlider* expSlider = nullptr;

    ListView* shopList = nullptr;
    Node* moreArrow = nullptr;  // there are more places than fit
    bool isExchanging = false;  // while the rows are filled after a refresh

    Label* refreshTimeText = nullptr;
    std::vector<Node*> allImageList;  // a lamp for each refresh since the last with excellent things alone
    Button *freeRefreshButton = nullptr, *usingDiamondRefreshButton = nullptr;
    Label* usingDiamondText = nullptr;
    double exchangedAt = 0;  // when the last refresh has been seen, in real time
    RoutineHandle announcement;
    GemBar* gemBar = nullptr;

    VIPPrivilegePage* privilegePage = nullptr;
};
