#pragma once
#include <string>
#include <string_view>

namespace pack {

// A map as people draw it (assets/maps/Map_BaseCamp.txt says how), turned into the JSON that the game reads.
std::string ReadMapPicture(const std::string& file, std::string_view text);

}  // namespace pack
