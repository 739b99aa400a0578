#pragma once
#include "engine/Names.h"

class LeagueShopItem;

// The page with the alliance's shop and the player's alliance coins.
class LeagueShopPanel : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Update() override;
    void ShowUI();

private:
    void Buy(const LeagueShopItem& row);

    ListView* shopList = nullptr;
    Label *currencyText = nullptr, *timeText = nullptr, *feeText = nullptr;
    Node *paidRefresh = nullptr, *freeRefresh = nullptr;
    Button *paidRefreshButton = nullptr, *freeRefreshButton = nullptr, *helpButton = nullptr;
};
