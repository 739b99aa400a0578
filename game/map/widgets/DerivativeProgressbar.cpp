#include "game/map/widgets/DerivativeProgressbar.h"

#include "game/core/ComponentPool.h"
#include "game/map/entities/MapObject.h"

FIELDS(DerivativeProgressbar, Component, apSlider)

namespace {

constexpr float unitsOfBar = 0.01f;  // in the world
const Vec3 height{0, 0.15f};

struct State {
    ComponentPool<DerivativeProgressbar> pool{"DerivativeProgressbar"};
};
PerGame<State> S;

}  // namespace

Ref<DerivativeProgressbar> DerivativeProgressbar::Show(MapObject& source)
{
    DerivativeProgressbar* bar = S().pool.GetInstance();
    bar->source = &source;
    bar->node->SetScale(unitsOfBar);
    bar->LateUpdate();
    return bar;
}

void DerivativeProgressbar::LateUpdate()
{
    if (!source || source->spawn.timer.TimeLeft() <= 0) return Hide();
    node->SetPosition(source->TipPosition() + height);
    apSlider->SetValueWithOutAnimation(source->spawn.Progress());
}

void DerivativeProgressbar::Hide() { S().pool.RecycleInstance(this); }
