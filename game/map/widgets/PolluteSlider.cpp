#include "game/map/widgets/PolluteSlider.h"

FIELDS(PolluteSlider, ObjectWidget, slider)

Ref<PolluteSlider> PolluteSlider::Show(MapObject& target, float totalTime)
{
    auto* bar = Over<PolluteSlider>(target, "PolluteSlider");
    bar->slider->totalTime = totalTime;
    bar->slider->SetValueWithOutAnimation(0);
    bar->slider->SetValue(1);
    return bar;
}
