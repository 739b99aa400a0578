#pragma once
#include "game/ui/UIBase.h"

// Offers the content of a special ball on the map for gems. Closes by itself when the ball vanishes.
class BuySpecialUI : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow() override;
    void Update() override;

    void RefreshUI(int32_t diamondCount, float remainTime, int32_t mapObjectID);
    void SetDetail(std::function<void()> purchaseCallback);

private:
    void Buy();

    Label *describe = nullptr, *diamondCountText = nullptr;
    Button* buyBtn = nullptr;
    Image* itemImage = nullptr;
    Node *bgLight1 = nullptr, *bgLight2 = nullptr, *bgLight3 = nullptr;

    std::function<void()> buy;
    float remainTime = 0;  // seconds
};
