#include "game/map/widgets/DerivativeProgressbar.h"

#include "game/map/entities/MapObject.h"

COMPONENT(DerivativeProgressbar)

Ref<DerivativeProgressbar> DerivativeProgressbar::Show(MapObject& source)
{
    return Over<DerivativeProgressbar>(source, "DerivativeProgressbar");
}

void DerivativeProgressbar::Refresh()
{
    if (object->spawn.timer.TimeLeft() <= 0) return Hide();
    apSlider->SetValueWithOutAnimation(object->spawn.Progress());
}
