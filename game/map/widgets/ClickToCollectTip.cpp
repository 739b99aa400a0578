#include "game/map/widgets/ClickToCollectTip.h"

FIELDS(ClickToCollectTip, ObjectWidget, animTran, tipText, icon)

Ref<ClickToCollectTip> ClickToCollectTip::Show(MapObject& target, const std::string& text, SenceTipEnum kind)
{
    auto* tip = Over<ClickToCollectTip>(target, "ClickToCollect");
    tip->tipText->SetText(text);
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
