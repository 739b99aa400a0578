#pragma once
#include "engine/motion/Curve.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "game/ui/UIBase.h"

// Holds the game still while it connects again by itself, for 15 seconds at most.
class AutoReconnectUI : public UIBase {
public:
    void Bind(engine::Binder& binder) override;
    void OnShow() override;
    void OnHide() override;
    void Update() override;

    static bool LAST_CONNECT_SUCCEED();  // false from the moment it is shown until the connection stands again

private:
    void GiveUp();

    engine::Image* connectLostTip = nullptr;
    engine::Curve animationCurve;  // of its blinking

    uint32_t standstill = 0;
    engine::Tween blinking;
    double startShowRealtime = 0;
};
