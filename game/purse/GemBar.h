#pragma once
#include "game/purse/CurrencyBar.h"

// The player's gems. Those gained on a panel burst out of it, the more the merrier.
class GemBar : public CurrencyBar {
public:
    void Bind(Binder& binder) override;

    void PlayFlyInAnimationFromUIElement(const Image& uiElement, int32_t changeCount) override;
};
