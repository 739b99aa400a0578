#include "game/map/widgets/PolluteSlider.h"

#include "game/map/entities/MapObject.h"

FIELDS(PolluteSlider, ObjectWidget, slider)

void PolluteSlider::Show(MapObject& ground) { Over<PolluteSlider>(ground, "PolluteSlider"); }

void PolluteSlider::Refresh()
{
    if (object->CurrentItemStatus() != ItemStatus::BePollute) return Hide();
    slider->SetValueWithOutAnimation(object->polluteTarget.Progress());
}
