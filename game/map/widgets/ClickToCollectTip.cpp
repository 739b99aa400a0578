#include "game/map/widgets/ClickToCollectTip.h"

#include "engine/scene/Area.h"
#include "game/map/entities/MapObject.h"
#include "game/map/input/DragObjectMgr.h"

FIELDS(ClickToCollectTip, ObjectWidget, animTran, tipText, icon)

// While the player drags an object over the cells, the bubble is translucent, so that the cells behind it can be seen.
void ClickToCollectTip::Refresh()
{
    const MapObject* held = DragObjectMgr::StartResponse() ? DragObjectMgr::DragObject() : nullptr;
    node->GetOrAdd<Group>()->alpha = held && held->IsGroundObject() ? 0.35f : 1;
    if (object->body.IsInFight()) node->SetPosition(node->Position() + Vec3(0, 0.35f));  // above its hit point bar
}

Ref<ClickToCollectTip> ClickToCollectTip::Show(MapObject& target, const std::string& text, SenceTipEnum kind)
{
    auto* tip = Over<ClickToCollectTip>(target, "ClickToCollect");
    tip->tipText->SetText(text);
    engine::Area& words = *tip->tipText->node->area;
    words.SetSize({tip->tipText->PreferredSize().x + 1, words.Size().y});  // the bubble's width follows
    tip->tipText->node->SetActive(kind != SenceTipEnum::Icon);
    tip->icon->SetActive(kind != SenceTipEnum::Text);
    Tweens::To(tip->animTran, Scale, 1, 0.3f).From(0).Ease(Ease::OutBack);
    return tip;
}

void ClickToCollectTip::HideAfterDelay(float seconds) { Run(HideLater(seconds)); }

Routine ClickToCollectTip::HideLater(float seconds)
{
    co_await Seconds(seconds);
    Hide();
}
