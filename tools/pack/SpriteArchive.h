#pragma once
#include <string>
#include <vector>

#include "tools/pack/Sprite.h"

namespace pack {

// All sprites that the lists of a folder name, in their order.
std::vector<Sprite> DrawSprites(const std::string& folder);

// Packs the sprites into atlases, and writes these and their list atlas.json into one archive.
void WriteSprites(const std::vector<Sprite>& sprites, const std::string& path);

}  // namespace pack
