#include "game/map/widgets/SleepSlider.h"

#include "game/core/TimeUtil.h"
#include "game/map/entities/MapObject.h"
#include "game/map/widgets/SkipTimeUICtrl.h"
#include "game/tables/L10NMgr.h"

constexpr int32_t asleepText = 22700005;

COMPONENT(SleepSlider)

Ref<SleepSlider> SleepSlider::Show(MapObject& home) { return Over<SleepSlider>(home, "SleepSlider"); }

void SleepSlider::OnTake()
{
    skipButton->click.Add(this, [this] { SkipTimeUICtrl::Offer(*object); });
}

void SleepSlider::Refresh()
{
    const SleepBuilding& beds = object->sleepBuilding;
    slider->SetValueWithOutAnimation(1 - beds.SecondsLeft() / float(beds.GetSleepTimeSecond()));
    sleepingTimeText->SetText(TimeUtil::ConvertSecondsToDateTimeString(int32_t(beds.SecondsLeft())));
    sleepingCountText->SetText(Format("({0}) {1}", beds.GetNeedSleepCount(), L10NMgr::GetText(asleepText)));
}
