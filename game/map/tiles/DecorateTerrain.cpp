#include "game/map/tiles/DecorateTerrain.h"

#include "engine/core/Random.h"
#include "engine/scene/Fields.h"

COMPONENT(DecorateTerrain)

void DecorateTerrain::RandomInstance()
{
    auto chosen = size_t(engine::Random::Shared().Int(0, int32_t(variants.size())));
    for (size_t i = 0; i < variants.size(); i++) variants[i]->SetActive(i == chosen);
}

void DecorateTerrain::HideAll()
{
    for (engine::Node* variant : variants) variant->SetActive(false);
}
