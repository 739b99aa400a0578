#include "game/map/widgets/BuildSlider.h"

#include "game/core/ComponentPool.h"
#include "game/core/ComUtil.h"
#include "game/map/entities/MapObject.h"
#include "game/map/widgets/SkipTimeUICtrl.h"
#include "game/tables/ShopRows.h"

FIELDS(BuildSlider, Component, slider, building, skipButton)

namespace {

constexpr float unitsOfBar = 0.013f;  // in the world
const Vec3 height{0, 0.3f};

struct State {
    ComponentPool<BuildSlider> pool{"BuildSlider"};
};
PerGame<State> S;

}  // namespace

Ref<BuildSlider> BuildSlider::Show(MapObject& site)
{
    BuildSlider* bar = S().pool.GetInstance();
    bar->site = &site;
    bar->node->SetScale(unitsOfBar);
    bar->building->sprite = ComUtil::GetSprite(site.foundation.FoundationData()->buildingID);
    bar->LateUpdate();
    return bar;
}

void BuildSlider::Created()
{
    skipButton->click.Add(this, [this] { SkipTimeUICtrl::Offer(*site); });
}

void BuildSlider::LateUpdate()
{
    if (!site) return Hide();
    node->SetPosition(site->TipPosition() + height);
    slider->SetValueWithOutAnimation(site->foundation.GetBuildProgress());
}

void BuildSlider::Hide() { S().pool.RecycleInstance(this); }
