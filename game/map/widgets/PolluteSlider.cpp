#include "game/map/widgets/PolluteSlider.h"

#include "game/core/ComponentPool.h"
#include "game/map/entities/MapObject.h"

FIELDS(PolluteSlider, Component, slider)

namespace {

constexpr float unitsOfBar = 0.01f;  // in the world
const Vec3 height{0, 0.15f};

struct State {
    ComponentPool<PolluteSlider> polluteSliderPool{"PolluteSlider"};
};
PerGame<State> S;

}  // namespace

Ref<PolluteSlider> PolluteSlider::Show(MapObject& target, float totalTime)
{
    PolluteSlider* bar = S().polluteSliderPool.GetInstance();
    bar->target = &target;
    bar->node->SetScale(unitsOfBar);
    bar->slider->totalTime = totalTime;
    bar->slider->SetValueWithOutAnimation(0);
    bar->slider->SetValue(1);
    bar->LateUpdate();
    return bar;
}

void PolluteSlider::LateUpdate()
{
    if (!target) return Hide();
    node->SetPosition(target->TipPosition() + height);
}

void PolluteSlider::Hide() { S().polluteSliderPool.RecycleInstance(this); }
