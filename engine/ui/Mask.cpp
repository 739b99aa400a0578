#include "engine/ui/Mask.h"

#include "engine/scene/Area.h"
#include "engine/scene/DrawOrder.h"
#include "engine/scene/Fields.h"

namespace engine {

COMPONENT(Mask)

void Mask::Enabled() { DrawOrder::CountContainer(*node, 1); }

void Mask::Disabled() { DrawOrder::CountContainer(*node, -1); }

bool Mask::Contains(Vec3 world) const { return !node->area || node->area->Local().Contains(node->ToLocal(world).XY()); }

bool Mask::Shows(const Node& node, Vec3 world)
{
    for (const Node* at = &node; at; at = at->Parent()) {
        const Mask* mask = at->Get<Mask>();
        if (mask && mask->IsActive() && !mask->Contains(world)) return false;
    }
    return true;
}

}  // namespace engine
