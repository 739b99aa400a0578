#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Owner.h"

namespace engine {
class Node;
}

// The sorting layer and order of each drawing of a model, so that they can be restored. Particles come first.
struct LayerSaveData {
    engine::Ref<engine::Node> mapObject;
    std::vector<std::string> sortingLayerName;
    std::vector<int32_t> sortingOrder;
};

// Moves a creature of the map, with all its effects, to the sorting layer of a panel that shows it, and back again.
class ModelLayers {
public:
    // The order among the model's own drawings stays; the lowest one gets the given order, or one less for particles.
    static void ChangeRenderLayer(const engine::Node* target, std::string_view layer, int32_t order);
    static int32_t GetLayerIndex(const std::vector<std::string>& layers, std::string_view layer);  // also 0 when absent

    static LayerSaveData GetLayerData(engine::Node* target);
    static LayerSaveData& SetLayerData(LayerSaveData& data);  // restores what GetLayerData has saved
};
