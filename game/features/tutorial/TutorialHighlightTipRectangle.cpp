#include "game/features/tutorial/TutorialHighlightTipRectangle.h"

#include "engine/scene/Area.h"

FIELDS(TutorialHighlightTipRectangle, Component, dimLeft, dimRight, hole, ring)

void TutorialHighlightTipRectangle::RefreshMask(Vec2 size)
{
    for (Image* side : {dimLeft, dimRight}) side->node->area->SetSize({side->node->area->Size().x, size.y});
    constexpr float around = 1.36f;  // so that it covers the edge of what is dark
    ring->area->SetSize(size * around);
    Tweens::To(ring, Scale, 1, 0.35f).From(3);
    Tweens::To(node->GetOrAdd<Group>(), Alpha, 1, 0.35f).From(0);
}
