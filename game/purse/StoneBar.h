#pragma once
#include "game/purse/CurrencyBar.h"

// The player's stone, and how much more of it they can keep.
class StoneBar : public CurrencyBar {
public:
    StoneBar();
    void Bind(Binder& binder) override;

protected:
    void PlayArrivalSound() const override;
};
