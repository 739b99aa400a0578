#include "game/map/widgets/MoveTip.h"

COMPONENT(MoveTip)

namespace {

constexpr Vec2 height{0, 0.8f};

struct State {
    Ref<MoveTip> instance;
};
PerGame<State> S;

}  // namespace

void MoveTip::Show(Vec3 place)
{
    Ref<MoveTip>& tip = S().instance;
    if (!tip) tip = Templates::Make("MoveTip", Scene::Root())->Get<MoveTip>();
    tip->node->SetActive(true);
    tip->node->SetPosition(Vec3(place.XY() + height));
    tip->hiding.Stop();
    tip->hiding = tip->Run(tip->HideLater());
}

Routine MoveTip::HideLater()
{
    // The arrow points down and hops.
    arrow->SetAngles({0, 0, -90});
    Tweens::Kill(arrow);
    arrow->SetPosition({0, 1});
    Tweens::To(arrow, Position.y, 0.6f, 0.25f).Ease(Ease::InOutSine).Loops(4, Loop::BackAndForth);
    co_await Seconds(1);
    node->SetActive(false);
}
