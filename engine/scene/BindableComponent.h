#pragma once
#include <string_view>
#include <vector>

#include "engine/scene/Component.h"

namespace engine {

// Can fill its fields from the children that carry their names. Templates do that by themselves; this serves components
// that code adds to nodes which already stand, and says in the log what it found.
class BindableComponent : public Component {
public:
    void BindProperty() { Bind(*this, false); }
    void BindPropertyIncludeInActive() { Bind(*this, true); }

    static void Bind(Component& target, bool includeInactive);
    using Component::Bind;
};

// The node of a component and all nodes below it, depth first.
class ChildObjectCache {
public:
    ChildObjectCache(const Component& target, bool includeInactive);
    Node* GetObj(std::string_view name) const;  // letter case does not matter; null when there is none

    std::vector<Node*> allChilds;
};

}  // namespace engine
