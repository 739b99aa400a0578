#include "game/map/tiles/RandomPosition.h"

#include "engine/core/Random.h"
#include "engine/scene/Fields.h"

FIELDS(RandomPosition, Component, rangeMin, rangeMax)

void RandomPosition::Enabled()
{
    engine::Random& random = engine::Random::Shared();
    node->SetPosition({random.Float(rangeMin.x, rangeMax.x), random.Float(rangeMin.y, rangeMax.y), node->Position().z});
}
