#pragma once
#include "game/purse/CurrencyBar.h"

// The player's gold, and how much more of it they can keep.
class GoldBar : public CurrencyBar {
public:
    GoldBar();
    void Bind(Binder& binder) override;

protected:
    void PlayArrivalSound() const override;
};
