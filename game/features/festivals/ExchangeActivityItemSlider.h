#pragma once
#include "engine/Names.h"

// The plaque over a stall of the Market of Wishes: how many of the wished things the player has, and the time left.
class ExchangeActivityItemSlider : public Component {
public:
    void Bind(Binder& binder) override;
    void Refresh(int32_t onlyID, int32_t timer);
    void Update() override;

    VeliskSlider* progress = nullptr;
    Label *remainTime = nullptr, *progressText = nullptr;

private:
    int32_t SecondsLeft() const;

    int32_t timerID = 0;
};
