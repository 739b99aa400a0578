#pragma once
#include <vector>

#include "game/ui/UIBase.h"

class GemBar;
class SpecialGoodsItem;

// Sells packs of special goods for gems, such as the chips of a lottery.
class PurchaseSpecialItemUICtrl : public UIBase {
public:
    static void Open(int32_t itemId);  // a DirectModificationDataID

    void OnCreate() override;

private:
    void Fill(int32_t itemId);
    void RefreshUI(bool playAnimation);
    void Buy(int32_t offer);

    GemBar* FIELD(gemBar);
    std::vector<SpecialGoodsItem*> FIELD(itemArray);
    Image* FIELD(currencyImage);
    Label* FIELD(currencyCount);

    int32_t id = 0;
    bool playing = false;  // the popup with what was bought is open
};
