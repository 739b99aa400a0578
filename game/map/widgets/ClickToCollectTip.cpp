#include "game/map/widgets/ClickToCollectTip.h"

#include "engine/core/Game.h"
#include "game/core/ComponentPool.h"
#include "game/map/entities/MapObject.h"

FIELDS(ClickToCollectTip, Component, animTran, tipText, icon)

namespace {

constexpr float unitsOfText = 0.01f;  // in the world

struct State {
    ComponentPool<ClickToCollectTip> clickToCollectTipPool{"ClickToCollect"};
};
engine::PerGame<State> S;

}  // namespace

Ref<ClickToCollectTip> ClickToCollectTip::Show(MapObject& target, const std::string& text, SenceTipEnum kind)
{
    ClickToCollectTip* tip = S().clickToCollectTipPool.GetInstance();
    tip->tagert = &target;
    tip->tipText->SetText(text);
    tip->tipText->node->SetActive(kind != SenceTipEnum::Icon);
    tip->icon->SetActive(kind != SenceTipEnum::Text);
    tip->node->SetScale(unitsOfText);
    tip->LateUpdate();
    Tweens::To(tip->animTran, Scale, 1, 0.3f).From(0).Ease(Ease::OutBack);
    return tip;
}

void ClickToCollectTip::LateUpdate()
{
    if (!tagert) return Hide();
    node->SetPosition(tagert->TipPosition());
}

void ClickToCollectTip::HideAfterDelay(float seconds) { Run(HideLater(seconds)); }

Routine ClickToCollectTip::HideLater(float seconds)
{
    co_await Seconds(seconds);
    Hide();
}

void ClickToCollectTip::Hide() { S().clickToCollectTipPool.RecycleInstance(this); }
