#include "game/map/widgets/SleepSlider.h"

#include "game/core/ComponentPool.h"
#include "game/core/TimeUtil.h"
#include "game/map/entities/MapObject.h"
#include "game/map/widgets/SkipTimeUICtrl.h"

FIELDS(SleepSlider, Component, slider, sleepingTimeText, sleepingCountText, skipButton)

namespace {

constexpr float unitsOfBar = 0.013f;  // in the world
const Vec3 height{0, 0.3f};

struct State {
    ComponentPool<SleepSlider> pool{"SleepSlider"};
};
PerGame<State> S;

}  // namespace

Ref<SleepSlider> SleepSlider::Show(MapObject& home)
{
    SleepSlider* bar = S().pool.GetInstance();
    bar->home = &home;
    bar->node->SetScale(unitsOfBar);
    bar->LateUpdate();
    return bar;
}

void SleepSlider::Created()
{
    skipButton->click.Add(this, [this] { SkipTimeUICtrl::Offer(*home); });
}

void SleepSlider::LateUpdate()
{
    if (!home) return Hide();
    node->SetPosition(home->TipPosition() + height);
    const SleepBuilding& beds = home->sleepBuilding;
    slider->SetValueWithOutAnimation(1 - beds.SecondsLeft() / float(beds.GetSleepTimeSecond()));
    sleepingTimeText->SetText(TimeUtil::ConvertSecondsToCountDown(int32_t(std::ceil(beds.SecondsLeft()))));
    sleepingCountText->SetText(engine::ToText(beds.GetNeedSleepCount()));
}

void SleepSlider::Hide() { S().pool.RecycleInstance(this); }
