#include "game/core/ModelLayers.h"

#include "engine/motion/Particles.h"
#include "engine/motion/Skeleton.h"
#include "engine/Names.h"

using engine::Drawing, engine::Particles;

namespace {

// From back to front. Drawings on any other layer count as being on the first.
const std::vector<std::string> priorities{"ObjectEffect", "Floating", "MapEffect"};

const std::string& LayerOf(const Drawing& drawing) { return engine::SortingLayers().Name(drawing.SortingLayer()); }

// The model's visible drawings: first its particles, then all others.
std::vector<Drawing*> DrawingsOf(const Node& model)
{
    std::vector<Drawing*> all = model.GetAllWithin<Drawing>(Node::Hidden::Skip);
    std::stable_partition(all.begin(), all.end(), [](Drawing* one) { return dynamic_cast<Particles*>(one); });
    return all;
}

// Whether the particles are mounted on a part of a skeleton. Such particles are sorted like the figure itself.
bool AreMounted(const Particles& particles)
{
    const Node* parent = particles.node->Parent();
    auto* figure = parent && parent->Parent() ? parent->Parent()->Get<engine::Skeleton>() : nullptr;
    return figure && figure->IsMount(parent);
}

}  // namespace

void ModelLayers::ChangeRenderLayer(const Node* target, std::string_view layer, int32_t order)
{
    std::vector<Drawing*> drawings = DrawingsOf(*target);
    if (drawings.empty()) return;
    auto lower = [](Drawing* a, Drawing* b) { return a->Order() < b->Order(); };
    int32_t lowest = (*std::min_element(drawings.begin(), drawings.end(), lower))->Order();

    auto* first = dynamic_cast<Particles*>(drawings[0]);  // DrawingsOf lists particles first
    bool freeParticles = first && !AreMounted(*first);
    int number = engine::SortingLayers().Number(layer);
    for (Drawing* one : drawings) {
        int32_t above = one->Order() - lowest + 2 * GetLayerIndex(priorities, LayerOf(*one));
        bool behind = freeParticles && dynamic_cast<Particles*>(one);
        one->SetOrder(order + above - (behind ? 1 : 0));
        one->SetSortingLayer(number);
    }
}

int32_t ModelLayers::GetLayerIndex(const std::vector<std::string>& layers, std::string_view layer)
{
    auto found = std::find(layers.begin(), layers.end(), layer);
    return found == layers.end() ? 0 : int32_t(found - layers.begin());
}

LayerSaveData ModelLayers::GetLayerData(Node* target)
{
    LayerSaveData data{target, {}, {}};
    for (const Drawing* one : DrawingsOf(*target)) {
        data.sortingLayerName.push_back(LayerOf(*one));
        data.sortingOrder.push_back(one->Order());
    }
    return data;
}

LayerSaveData& ModelLayers::SetLayerData(LayerSaveData& data)
{
    if (!data.mapObject) return data;
    std::vector<Drawing*> drawings = DrawingsOf(*data.mapObject);
    // The model may have gained drawings since its data was saved; surplus ones keep their layer and order.
    for (size_t i = 0; i < std::min(drawings.size(), data.sortingOrder.size()); i++) {
        drawings[i]->SetSortingLayer(engine::SortingLayers().Number(data.sortingLayerName[i]));
        drawings[i]->SetOrder(data.sortingOrder[i]);
    }
    return data;
}
