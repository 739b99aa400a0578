#pragma once
#include <string_view>
#include <vector>

#include "engine/scene/Component.h"

namespace engine {

// A component that can point its fields at the child nodes of the same names, and logs which ones it found. Templates
// do this by themselves; it is for components that code adds to existing nodes.
class BindableComponent : public Component {
public:
    // The first finds only visible children, the second hidden ones too.
    void BindProperty() { Bind(*this, false); }
    void BindPropertyIncludeInActive() { Bind(*this, true); }

    static void Bind(Component& target, bool includeInactive);
};

// The node of a component and all nodes below it, depth first.
class ChildObjectCache {
public:
    ChildObjectCache(const Component& target, bool includeInactive);
    Node* GetObj(std::string_view name) const;  // letter case does not matter; null when there is none

    std::vector<Node*> allChilds;
};

}  // namespace engine
