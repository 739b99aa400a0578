#pragma once
#include "engine/Names.h"

class LeagueShopItem;

// The alliance's shop, with what the player has of its currency.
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
