#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Blueprint.h"

namespace engine {

// Reads the lines of a template file into trees, one for each line that is not indented. What it cannot read is logged
// with file and line number and left out. "slot*5 step=110,0" has become five lines, and a button, a scroll view or a
// list has the inner nodes that such a widget always has; "use" lines stay as they are.
std::vector<std::unique_ptr<Blueprint>> ReadTemplates(std::string_view text, const std::string& source);

// Gives a button, a scroll view or a list the inner nodes that such a widget always has.
void AddInnerLines(Blueprint& line);

}  // namespace engine
