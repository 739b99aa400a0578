#pragma once
#include "game/purse/Counter.h"

// What the player owns of one currency. A loss shows at once; whoever gives the player something also lets its icon fly
// to the bar on the open panel or at the top of the screen, which shows the gain when that arrives. What a tap does is
// the screen's matter.
class CurrencyBar : public Counter {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    void RefreshValueWithoutAnimation() override;
    void RefreshValueWithAnimation() override;

    Event<> Event_OnClick;

    Button* button = nullptr;
    Label* text = nullptr;

protected:
    struct Currency {
        int32_t (*amount)();
        Event<int32_t>& (*change)();
        // Of one that the player cannot keep without end.
        int32_t (*ceiling)() = nullptr;
        Event<int32_t>& (*ceilingChanged)() = nullptr;
    };
    explicit CurrencyBar(const Currency& currency) : currency(currency) {}

    Label& Number() const override { return *text; }
    void PlayArrivalSound() const override = 0;
    void ShowGain() override;
    VeliskSlider* slider = nullptr;  // how much of the ceiling is reached

private:
    float Fill() const;

    Currency currency;
};
