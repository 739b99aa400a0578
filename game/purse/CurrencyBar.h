#pragma once
#include "game/purse/Counter.h"
#include "game/purse/Currency.h"

// How much the player has of one currency, which the template chooses: `use CurrencyBar currency=2`. Icon, ceiling and
// sound come from that currency's row in Currency.cpp.
//
// Losses show at once. Gains show at once on panels, while a bar at the top of the screen waits until an icon arrives:
// code that gives the player something also lets an icon fly there. The panel around the bar decides what a tap does.
class CurrencyBar : public Counter {
public:
    void Created() override;

    void RefreshValueWithoutAnimation() override;
    void RefreshValueWithAnimation() override;

    Event<> Event_OnClick;

    int32_t FIELD(currency) = 0;  // an id of VariableDataTable
    Button* FIELD(button);
    Label* FIELD(text);

protected:
    Label& Number() const override { return *text; }
    void PlayArrivalSound() const override;

private:
    int32_t Amount() const;
    float Fill() const;

    Currency row;
    VeliskSlider* slider = nullptr;  // how much of the ceiling is reached; null where the template has none
};
