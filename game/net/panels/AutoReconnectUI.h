#pragma once
#include "game/ui/UIBase.h"

// Holds the game still while it connects again by itself, for 15 seconds at most.
class AutoReconnectUI : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnShow() override;
    void OnHide() override;
    void Update() override;

    static bool LAST_CONNECT_SUCCEED();  // false from the moment it is shown until the connection stands again

private:
    void GiveUp();

    Image* connectLostTip = nullptr;
    Curve animationCurve;  // of its blinking

    uint32_t standstill = 0;
    Tween blinking;
    double startShowRealtime = 0;
};
