#pragma once
#include "game/ui/UIBase.h"

class GemBar;
class VIPPrivilegePage;
class VIPShopItem;
struct RandomShopData;

// The VIP panel: the player's level and the way to the next one, the VIP shop, and a page about the privileges.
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
    void PlayPromoteButtonAnimation();  // unfolds morePrerogativButton
    Routine Rest(float seconds);
    void HintAtExcellentRefresh();
    void Buy(const VIPShopItem& row);

    Node* background = nullptr;
    Button *promoteButton = nullptr, *morePrerogativButton = nullptr;
    Image* vipImage = nullptr;
    Label *vipText = nullptr, *expText = nullptr;
    VeliskSlider* expSlider = nullptr;

    ListView* shopList = nullptr;
    Node* moreArrow = nullptr;  // shown while the list goes on to the right
    bool isExchanging = false;  // the rows are being filled after a refresh

    Label* refreshTimeText = nullptr;
    // Lamps: one is lit for each refresh since the last that brought only excellent goods.
    std::vector<Image*> allImageList;
    Button *freeRefreshButton = nullptr, *usingDiamondRefreshButton = nullptr;
    Label* usingDiamondText = nullptr;
    RoutineHandle rest;
    float playVipRefreshParticale = 0;  // seconds until sparks announce again that only excellent goods will come
    GemBar* gemBar = nullptr;

    VIPPrivilegePage* privilegePage = nullptr;
};
