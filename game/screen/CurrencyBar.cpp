#include "game/screen/CurrencyBar.h"

#include "game/core/ActiveBars.h"
#include "game/screen/GemBar.h"
#include "game/screen/GoldBar.h"
#include "game/screen/StoneBar.h"

FIELDS(CurrencyBar, Counter, button, text)

// Whether icons of what is gained fly to it. To bars on panels they don't.
static bool IsFlownTo(const CurrencyBar* bar)
{
    return bar == ActiveBars::ActiveGoldBar() || bar == ActiveBars::ActiveStoneBar() ||
           bar == ActiveBars::ActiveGemBar();
}

void CurrencyBar::Created()
{
    currency.change().Add(this, [this](int32_t change) {
        if (change < 0 || !IsFlownTo(this)) RefreshValueWithAnimation();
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

float CurrencyBar::Fill() const
{
    int32_t amount = currency.amount(), ceiling = currency.ceiling();
    return amount >= ceiling ? 1 : std::max(float(amount) / float(ceiling), 0.0f);
}
