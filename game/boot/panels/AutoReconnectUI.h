#pragma once
#include "game/ui/UIBase.h"

// Stops the game while it reconnects by itself. After 15 seconds ReConnectUI takes over.
class AutoReconnectUI : public UIBase {
public:
    void OnShow() override;
    void OnHide() override;
    void Update() override;

    static bool LAST_CONNECT_SUCCEED();  // false while the game is reconnecting by itself

private:
    void GiveUp();

    Image* FIELD(connectLostTip);
    Curve FIELD(animationCurve);  // the easing with which connectLostTip blinks

    uint32_t standstill = 0;
    Tween blinking;
    double startShowRealtime = 0;
};
