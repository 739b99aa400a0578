#pragma once
#include "game/ui/UIBase.h"

// Offers the content of a special ball on the map for gems. Closes by itself when the ball vanishes.
class BuySpecialUI : public UIBase {
public:
    void OnCreate() override;
    void OnShow() override;
    void Update() override;

    void RefreshUI(int32_t diamondCount, float remainTime, int32_t mapObjectID);
    void SetDetail(std::function<void()> purchaseCallback);

private:
    void Buy();

    Label *FIELD(describe), *FIELD(diamondCountText);
    Button* FIELD(buyBtn);
    Image* FIELD(itemImage);
    Node *FIELD(bgLight1), *FIELD(bgLight2), *FIELD(bgLight3);

    std::function<void()> buy;
    float remainTime = 0;  // seconds
};
