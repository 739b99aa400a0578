#pragma once
#include "engine/Names.h"

class LeagueShopItem;

// The page with the alliance's shop and the player's alliance coins.
class LeagueShopPanel : public Component {
public:
    void Created() override;
    void Update() override;
    void ShowUI();

private:
    void Buy(const LeagueShopItem& row);

    ListView* FIELD(shopList);
    Label *FIELD(currencyText), *FIELD(timeText), *FIELD(feeText);
    Node *FIELD(paidRefresh), *FIELD(freeRefresh);
    Button *FIELD(paidRefreshButton), *FIELD(freeRefreshButton), *FIELD(helpButton);
};
