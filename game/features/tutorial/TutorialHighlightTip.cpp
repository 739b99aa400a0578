#include "game/features/tutorial/TutorialHighlightTip.h"

#include "engine/scene/Area.h"
#include "game/map/input/DragObjectMgr.h"

FIELDS(TutorialSurround, engine::Catcher)
FIELDS(TutorialHighlightTip, Component, dark, dimLeft, dimRight, hole, corners, frames)

bool TutorialSurround::Covers(Vec2 place) const
{
    return !DragObjectMgr::StartResponse() && !node->Parent()->area->Local().Contains(place);
}

void TutorialHighlightTip::RefreshMask(Vec2 size, Shape shape)
{
    // The whole screen, in canvas units. A hole that is larger than that does not move.
    const Vec2 all(std::max(2700.f, size.x), std::max(1500.f, size.y));
    constexpr float shrinkTime = 0.3f;
    Tweens::To(dark, Size, size, shrinkTime).From(all);
    for (Image* side : {dimLeft, dimRight}) {
        const float width = Size.get(*side->node).x;
        Tweens::To(side->node, Size, Vec2(width, size.y), shrinkTime).From({width, all.y});
    }
    corners->SetActive(shape == Circle);
    for (size_t i = 0; i < frames.size(); i++) frames[i]->SetActive(i == size_t(shape));
    frames.at(size_t(shape))->SetScale(shape == Circle ? 1.36f : 1);  // the ring has to cover the edge of the hole
}
