#pragma once
#include <string_view>

#include "engine/assets/Picture.h"

namespace engine {

// The picture that stands in for a missing one and says which it is.
Picture NamedBox(std::string_view name);

}  // namespace engine
