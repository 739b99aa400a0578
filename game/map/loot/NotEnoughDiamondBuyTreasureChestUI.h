#pragma once
#include "game/ui/UIBase.h"

struct TapEventData;

// Asks whether to open a locked chest for gems.
class NotEnoughDiamondBuyTreasureChestUI : public UIBase {
public:
    static void Open(const TapEventData& chest, std::function<void()> buyTreasure);

    void Bind(Binder& binder) override;
    void OnCreate() override;

private:
    void Fill(const TapEventData& row);
    void Buy();

    Label *NotEnoughDesText = nullptr, *needDiamondMountText = nullptr, *discountMountText = nullptr;
    Button* buyTreasureButton = nullptr;
    Image* treasureIconImage = nullptr;
    Node *bgLight1 = nullptr, *bgLight2 = nullptr, *bgLight3 = nullptr;

    std::function<void()> Event_BuyTreasure;
    int32_t needMount = 0;  // gems
};
