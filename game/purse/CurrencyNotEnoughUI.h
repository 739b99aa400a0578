#pragma once
#include "game/ui/UIBase.h"

// Tells that something costs more than the player has, and leads to the shop.
class CurrencyNotEnoughUI : public UIBase {
public:
    static void Open(int32_t currency);  // a DirectModificationDataID

    void OnCreate() override;

private:
    void Fill(int32_t currency);
    void GotoShop();

    Label *FIELD(title), *FIELD(descibe);
    Button* FIELD(gotoShopBtn);

    int32_t currencyType = 0;
};
