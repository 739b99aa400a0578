#pragma once
#include "game/purse/CurrencyBar.h"

// The bar of the player's gems. Gems that are gained on a panel fly here as a burst of icons: the more gems, the more
// icons.
class GemBar : public CurrencyBar {
public:
    void PlayFlyInAnimationFromUIElement(const Image& uiElement, int32_t changeCount) override;
};
