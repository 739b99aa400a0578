#pragma once
#include <vector>

#include "tools/pack/Sprite.h"

namespace pack {

// One picture to judge the sprites by: chains in rows on the island's grass, all others below with their names.
Picture DrawSheet(const std::vector<Sprite>& sprites);

}  // namespace pack
