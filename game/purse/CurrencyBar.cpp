#include "game/purse/CurrencyBar.h"

#include "game/core/Debug.h"
#include "game/purse/ActiveBars.h"
#include "game/purse/ComUtil.h"
#include "game/purse/PaidRequest.h"

COMPONENT(CurrencyBar)

void CurrencyBar::Created()
{
    slider = node->GetWithin<VeliskSlider>();
    row = Currency::Find(currency).value_or(Currency());
    if (!row.watch) return Debug::LogErrorFormat("{0} cannot count the currency {1}", node->Name(), currency);

    icon->Get<Image>()->sprite = ComUtil::GetSprite(currency);
    row.watch(currency, this, [this](bool isGain) {
        bool isOfScreen = ActiveBars::Find(currency) == this;
        if (!isGain || !isOfScreen || PaidRequest::CauseOfChange() == GemCause::GivenBack) RefreshValueWithAnimation();
    });
    button->click.Add(this, [this] { Event_OnClick.Raise(); });
    RefreshValueWithoutAnimation();
}

void CurrencyBar::RefreshValueWithoutAnimation()
{
    if (slider) slider->SetValueWithOutAnimation(Fill());
    RollTo(Amount(), 0);
}

void CurrencyBar::RefreshValueWithAnimation()
{
    if (slider) slider->SetValue(Fill());
    RollTo(Amount(), 0.3f);
}

void CurrencyBar::PlayArrivalSound() const { row.sound(); }

int32_t CurrencyBar::Amount() const { return ComUtil::GetDirectModificationDataCount(currency); }

float CurrencyBar::Fill() const
{
    if (!row.ceiling) return 0;
    int32_t amount = Amount(), ceiling = row.ceiling();
    return amount >= ceiling ? 1 : std::max(float(amount) / float(ceiling), 0.0f);
}
