#pragma once
#include <vector>

#include "tools/pack/Sprite.h"

namespace pack {

// Draws an overview of all sprites: chains in rows on the island's grass, and all others below with their names.
Picture DrawSheet(const std::vector<Sprite>& sprites);

}  // namespace pack
