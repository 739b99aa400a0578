#include "game/purse/CurrencyBar.h"

#include "game/purse/ActiveBars.h"
#include "game/purse/GemBar.h"
#include "game/purse/GoldBar.h"
#include "game/purse/PaidRequest.h"
#include "game/purse/StoneBar.h"

FIELDS(CurrencyBar, Counter, button, text)

// The bars at the top of the screen show what is gained when its icons arrive, those on panels at once.
static std::array<CurrencyBar*, 3> BarsOfScreen()
{
    return {ActiveBars::ActiveGoldBar(), ActiveBars::ActiveStoneBar(), ActiveBars::ActiveGemBar()};
}

void CurrencyBar::Created()
{
    currency.change().Add(this, [this](int32_t change) {
        bool isOfScreen = std::ranges::count(BarsOfScreen(), this);
        if (change < 0 || !isOfScreen || PaidRequest::CauseOfChange() == GemCause::GivenBack)
            RefreshValueWithAnimation();
    });
    if (slider) currency.ceilingChanged().Add(this, [this](int32_t) { RefreshValueWithAnimation(); });
    button->click.Add(this, [this] { Event_OnClick.Raise(); });
    RefreshValueWithoutAnimation();
}

void CurrencyBar::RefreshValueWithoutAnimation()
{
    if (slider) slider->SetValueWithOutAnimation(Fill());
    RollTo(currency.amount(), 0);
}

void CurrencyBar::RefreshValueWithAnimation()
{
    if (slider) slider->SetValue(Fill());
    RollTo(currency.amount(), 0.3f);
}

void CurrencyBar::ShowGain()
{
    RefreshValueWithAnimation();
    for (CurrencyBar* bar : BarsOfScreen()) {
        if (bar && bar != this && bar->currency.amount == currency.amount) bar->RefreshValueWithAnimation();
    }
}

float CurrencyBar::Fill() const
{
    int32_t amount = currency.amount(), ceiling = currency.ceiling();
    return amount >= ceiling ? 1 : std::max(float(amount) / float(ceiling), 0.0f);
}
