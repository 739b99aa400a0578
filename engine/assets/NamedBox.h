#pragma once
#include <string_view>

#include "engine/assets/Picture.h"

namespace engine {

// A box with a name written in it, which is shown in place of a missing picture of that name.
Picture NamedBox(std::string_view name);

}  // namespace engine
