#include "game/map/widgets/ClickToCollectTip.h"

#include "engine/scene/Area.h"
#include "engine/scene/HitBox.h"
#include "game/map/entities/MapObject.h"

COMPONENT(ClickToCollectTip)

void ClickToCollectTip::Refresh()
{
    node->GetOrAdd<Group>()->alpha = Event_IsInTheWay().Raise().value_or(false) ? 0.35f : 1;
    // A touch in a corner of a box counts for what lies behind, so the box is larger than the bubble.
    touch->Get<engine::HitBox>()->size = back->area->Size() * 1.2f;
    const bool hasBar = object && object->body.NeedsHpSlider();
    if (hasBar) node->SetPosition(node->Position() + Vec3(0, 0.35f));  // above the object's hit point bar
}

Ref<ClickToCollectTip> ClickToCollectTip::Show(MapObject& target, const std::string& text, SenceTipEnum kind)
{
    return Over<ClickToCollectTip>(target, "ClickToCollect")->Fill(text, kind);
}

Ref<ClickToCollectTip> ClickToCollectTip::Show(Vec3 place, const std::string& text, SenceTipEnum kind)
{
    return At<ClickToCollectTip>(place, "ClickToCollect")->Fill(text, kind);
}

Ref<ClickToCollectTip> ClickToCollectTip::Fill(const std::string& text, SenceTipEnum kind)
{
    tipText->SetText(text);
    engine::Area& words = *tipText->node->area;
    words.SetSize({tipText->PreferredSize().x + 1, words.Size().y});  // the bubble's width follows
    tipText->node->SetActive(kind != SenceTipEnum::Icon);
    icon->SetActive(kind != SenceTipEnum::Text);
    Tweens::To(animTran, Scale, 1, 0.3f).From(0).Ease(Ease::OutBack);
    return this;
}

void ClickToCollectTip::HideAfterDelay(float seconds)
{
    hiding.Stop();
    hiding = Run(HideLater(seconds));
}

Routine ClickToCollectTip::HideLater(float seconds)
{
    co_await Seconds(seconds);
    Hide();
}
