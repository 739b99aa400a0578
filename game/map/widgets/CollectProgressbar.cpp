#include "game/map/widgets/CollectProgressbar.h"

#include "game/core/ComponentPool.h"
#include "game/map/entities/MapObject.h"

FIELDS(CollectProgressbar, Component, slider)

namespace {

constexpr float unitsOfBar = 0.01f;  // in the world
const Vec3 height{0, 0.15f};

struct State {
    ComponentPool<CollectProgressbar> pool{"CollectProgressbar"};
};
PerGame<State> S;

}  // namespace

void CollectProgressbar::Show(MapObject& monster)
{
    CollectProgressbar* bar = S().pool.GetInstance();
    bar->monster = &monster;
    bar->node->SetScale(unitsOfBar);
    bar->LateUpdate();
}

void CollectProgressbar::LateUpdate()
{
    if (!monster || !monster->harvester.IsCollecting()) return S().pool.RecycleInstance(this);
    node->SetPosition(monster->TipPosition() + height);
    slider->SetValueWithOutAnimation(monster->harvester.Progress());
}
