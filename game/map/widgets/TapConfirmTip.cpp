#include "game/map/widgets/TapConfirmTip.h"

#include "game/map/entities/MapObject.h"
#include "game/map/MapCamera.h"

COMPONENT(TapConfirmTip)

namespace {

constexpr float popTime = 0.25f;

struct State {
    Ref<TapConfirmTip> instance;
};
PerGame<State> S;

}  // namespace

void TapConfirmTip::ShowClickConfirmButton(MapObject& object, std::function<void(MapObject&)> confirmed)
{
    Ref<TapConfirmTip>& tip = S().instance;
    if (!tip) tip = Templates::Make("TapConfirmTip", Scene::Root())->Get<TapConfirmTip>();
    tip->target = &object;
    tip->confirmed = std::move(confirmed);
    tip->node->SetActive(true);
    tip->LateUpdate();
    tip->PopUp();
}

void TapConfirmTip::PopUp()
{
    popping.Kill();
    popping = Sequence()
                  .Append(Tweens::To(animTran->node, Scale, 1.1f, popTime).From(0))
                  .Join(Tweens::To(animTran, Alpha, 1, popTime).From(0))
                  .Append(Tweens::To(animTran->node, Scale, 1, popTime));
}

void TapConfirmTip::Hide()
{
    if (S().instance) S().instance->node->SetActive(false);
}

void TapConfirmTip::Created()
{
    clickConfirmButton->click.Add(this, [this] {
        Hide();
        if (target) confirmed(*target);
    });
}

void TapConfirmTip::LateUpdate()
{
    if (!target) return Hide();
    node->SetPosition(target->TipPosition());
    node->SetScale(MapCamera::Instance()->CanvasUnit());
}
