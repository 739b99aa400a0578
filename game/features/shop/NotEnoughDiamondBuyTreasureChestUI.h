#pragma once
#include "game/ui/UIBase.h"

// Asks whether to open a locked chest for gems. It is shown with the chest's `const TapEventData*`.
class NotEnoughDiamondBuyTreasureChestUI : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow(std::any tapRow) override;

    void SetDetail(std::function<void()> buyTreasure) { purchased = std::move(buyTreasure); }

private:
    void Buy();

    Node* bGImage = nullptr;
    Label *titleText = nullptr, *NotEnoughDesText = nullptr, *needDiamondMountText = nullptr,
          *discountMountText = nullptr;
    Button *buyTreasureButton = nullptr, *closeButton = nullptr;
    Image* treasureIconImage = nullptr;
    Node *bgLight1 = nullptr, *bgLight2 = nullptr, *bgLight3 = nullptr;

    std::function<void()> purchased;
    int32_t needMount = 0;  // gems
};
