#include "game/map/widgets/BuildSlider.h"

#include "game/map/entities/MapObject.h"
#include "game/map/widgets/SkipTimeUICtrl.h"
#include "game/purse/ComUtil.h"
#include "game/tables/ShopRows.h"

COMPONENT(BuildSlider)

Ref<BuildSlider> BuildSlider::Show(MapObject& site)
{
    auto* bar = Over<BuildSlider>(site, "BuildSlider");
    bar->building->sprite = ComUtil::GetSprite(site.foundation.FoundationData()->buildingID);
    return bar;
}

void BuildSlider::OnTake()
{
    skipButton->click.Add(this, [this] { SkipTimeUICtrl::Offer(*object); });
}

void BuildSlider::Refresh() { slider->SetValueWithOutAnimation(object->foundation.GetBuildProgress()); }
