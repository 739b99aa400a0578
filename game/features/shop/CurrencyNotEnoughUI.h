#pragma once
#include "game/ui/UIBase.h"

// Tells that something costs more than the player has, and leads to the shop. It is opened with the currency, be it a
// PlayerDataType or an int32_t of DirectModificationDataID.
class CurrencyNotEnoughUI : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow(std::any currency) override;

private:
    void GotoShop();

    Node* background = nullptr;
    Label *title = nullptr, *descibe = nullptr;
    Button *closeBtn = nullptr, *gotoShopBtn = nullptr;
    Label* gotoShopText = nullptr;

    int32_t currencyType = 0;
};
