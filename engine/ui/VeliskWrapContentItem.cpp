#include "engine/ui/VeliskWrapContentItem.h"

#include "engine/scene/Area.h"
#include "engine/ui/Label.h"

namespace engine {

COMPONENT(VeliskWrapContentItem)
COMPONENT(VeliskWrapContentForMixingItem)

void VeliskWrapContentItem::ComputeItemSize()
{
    Rect bounds = node->area->Bounds();
    size = originSize = bounds.Size();
}

void VeliskWrapContentItem::CheckSize()
{
    if (isSizeKnown) return;
    isSizeKnown = true;
    ComputeItemSize();
}

Vec2 VeliskWrapContentItem::Size()
{
    CheckSize();
    return size;
}

void VeliskWrapContentItem::SetOwnSize(Vec2 to)
{
    isSizeKnown = true;
    size = to;
    Event_OnWrapContentItemSizeChanged.Raise(Index(), to);
}

void VeliskWrapContentItem::SetSize(Vec2 to)
{
    CheckSize();
    float stretch = originSize.x > 0 ? to.x / originSize.x : 1;
    node->SetScale({stretch, stretch, 1});
    size = to;
}

void VeliskWrapContentItem::Scale(float scale)
{
    CheckSize();
    node->SetScale({scale, scale, 1});
    size = originSize * scale;
}

Vec2 VeliskWrapContentItem::Position() const { return node->area->Anchored(); }

}  // namespace engine
