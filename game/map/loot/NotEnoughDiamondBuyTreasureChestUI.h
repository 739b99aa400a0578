#pragma once
#include "game/ui/UIBase.h"

struct TapEventData;

// Asks whether to open a locked chest for gems.
class NotEnoughDiamondBuyTreasureChestUI : public UIBase {
public:
    static void Open(const TapEventData& chest, std::function<void()> buyTreasure);

    void OnCreate() override;

private:
    void Fill(const TapEventData& row);
    void Buy();

    Label *FIELD(NotEnoughDesText), *FIELD(needDiamondMountText), *FIELD(discountMountText);
    Button* FIELD(buyTreasureButton);
    Image* FIELD(treasureIconImage);
    Node *FIELD(bgLight1), *FIELD(bgLight2), *FIELD(bgLight3);

    std::function<void()> Event_BuyTreasure;
    int32_t needMount = 0;  // gems
};
