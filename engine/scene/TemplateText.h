#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Blueprint.h"

namespace engine {

// Reads the lines of a template file into trees, one tree for each line that is not indented. Lines that cannot be read
// are logged with file and line number and left out. A line like "slot*5 step=110,0" is read as five lines, and
// buttons, scroll views and lists get the inner nodes that such widgets always have. "use" lines stay as they are.
std::vector<std::unique_ptr<Blueprint>> ReadTemplates(std::string_view text, const std::string& source);

// Gives a button, a scroll view or a list the inner nodes that such a widget always has.
void AddInnerNodes(Blueprint& line);

}  // namespace engine
