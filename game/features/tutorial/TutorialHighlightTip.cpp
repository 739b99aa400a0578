#include "game/features/tutorial/TutorialHighlightTip.h"

#include "engine/scene/Area.h"

FIELDS(TutorialHighlightTip, Component, dimLeft, dimRight, hole, corners, frames)

void TutorialHighlightTip::RefreshMask(Vec2 size, Shape shape)
{
    for (Image* side : {dimLeft, dimRight}) side->node->area->SetSize({side->node->area->Size().x, size.y});
    corners->SetActive(shape == Circle);
    for (size_t i = 0; i < frames.size(); i++) frames[i]->SetActive(i == size_t(shape));
    Node* frame = frames.at(size_t(shape));
    const float around = shape == Circle ? 1.36f : 1;  // the ring has to cover the edge of the hole
    Tweens::To(frame, Scale, around, 0.35f).From(3);
    Tweens::To(frame->GetOrAdd<Group>(), Alpha, 1, 0.35f).From(0);
}
