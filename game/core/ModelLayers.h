#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Owner.h"

namespace engine {
class Node;
}

// Where the drawings of a model sorted: first its particles, then the rest.
struct LayerSaveData {
    engine::Ref<engine::Node> mapObject;
    std::vector<std::string> sortingLayerName;
    std::vector<int32_t> sortingOrder;
};

// Brings a creature of the map, with all its effects, into a panel and back again.
class ModelLayers {
public:
    // The order among the model's own drawings stays; the lowest one gets the given order.
    static void ChangeRenderLayer(const engine::Node* target, std::string_view layer, int32_t order);
    static int32_t GetLayerIndex(const std::vector<std::string>& layers, std::string_view layer);  // 0 when absent

    static LayerSaveData GetLayerData(engine::Node* target);
    static LayerSaveData& SetLayerData(LayerSaveData& data);  // as it was
};
