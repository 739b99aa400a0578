#include "game/map/widgets/PolluteSlider.h"

#include "game/map/entities/MapObject.h"

COMPONENT(PolluteSlider)

Ref<PolluteSlider> PolluteSlider::Show(MapObject& ground) { return Over<PolluteSlider>(ground, "PolluteSlider"); }

void PolluteSlider::Refresh()
{
    if (object->CurrentItemStatus() != ItemStatus::BePollute) return Hide();
    slider->SetValueWithOutAnimation(object->polluteTarget.Progress());
}
