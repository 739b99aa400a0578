#include "engine/ui/Group.h"

#include "engine/scene/DrawOrder.h"

namespace engine {

COMPONENT(Group)

void Group::Enabled() { DrawOrder::CountContainer(*node, 1); }

void Group::Disabled() { DrawOrder::CountContainer(*node, -1); }

Group::State Group::Over(const Node& node)
{
    State all;
    for (const Node* at = &node; at; at = at->Parent()) {
        const Group* group = at->Get<Group>();
        if (!group || !group->IsActive()) continue;
        all.alpha *= group->alpha;
        all.interactable = all.interactable && group->interactable;
        all.blocksTouches = all.blocksTouches && group->blocksTouches;
    }
    return all;
}

}  // namespace engine
