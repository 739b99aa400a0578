#include "game/map/widgets/CollectProgressbar.h"

#include "game/map/entities/MapObject.h"

COMPONENT(CollectProgressbar)

void CollectProgressbar::Show(MapObject& monster) { Over<CollectProgressbar>(monster, "CollectProgressbar"); }

void CollectProgressbar::Refresh()
{
    if (!object->harvester.IsCollecting()) return Hide();
    slider->SetValueWithOutAnimation(object->harvester.Progress());
}
