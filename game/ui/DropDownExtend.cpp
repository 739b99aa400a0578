#include "game/ui/DropDownExtend.h"

FIELDS(DropDownExtend, DropDown, sortLayer, orderLayer)

void DropDownExtend::SetSortOrderLayer(const std::string& layer, int32_t order)
{
    sortLayer = layer;
    orderLayer = order;
}

void DropDownExtend::OnListCreated(Node& list)
{
    auto* canvas = list.Add<Canvas>();
    canvas->SetSortingLayer(engine::SortingLayers().Number(sortLayer));
    canvas->SetOrder(orderLayer);
}
