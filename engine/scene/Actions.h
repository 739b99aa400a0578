#pragma once
#include <string_view>

namespace engine {

class Node;

// Calls an action as ActionName::Run does, but returns false instead of logging a warning if no component has it.
bool TryAction(Node* node, std::string_view name, std::string_view text = {});

}  // namespace engine
