#include "engine/core/Random.h"
#include "engine/Names.h"

// Puts its node at a random place within a rectangle each time the node appears.
class RandomPosition : public Component {
public:
    void Enabled() override;

    Vec2 FIELD(rangeMin), FIELD(rangeMax);
};
COMPONENT(RandomPosition)

void RandomPosition::Enabled()
{
    engine::Random& random = engine::Random::Shared();
    node->SetPosition({random.Float(rangeMin.x, rangeMax.x), random.Float(rangeMin.y, rangeMax.y), node->Position().z});
}
