#pragma once
#include "game/purse/Counter.h"

// Shows how much time is left in a challenge. A tap offers more time. Bought time flies in as an icon.
class CountdownObject : public Counter {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    void RefreshValueWithoutAnimation() override { Refresh(); }
    void RefreshValueWithAnimation() override {}  // the clock changes with the next second

    Event<> Event_OnClick;

    Button* button = nullptr;
    Label* timeText = nullptr;
    VeliskSlider* sliderValue = nullptr;

protected:
    Label& Number() const override { return *timeText; }

private:
    void Refresh();
};
