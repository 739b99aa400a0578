#include "engine/Names.h"

// A drop-down list with a drawing order of its own: above its panel, but below other panels that cover it.
class DropDownExtend : public DropDown {
public:
    void SetSortOrderLayer(const std::string& sortLayer, int32_t orderLayer);

protected:
    void OnListCreated(Node& list) override;

private:
    std::string FIELD(sortLayer) = "UI";
    int32_t FIELD(orderLayer) = 0;
};
COMPONENT(DropDownExtend)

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
