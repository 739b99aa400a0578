#pragma once
#include <cstdint>
#include <string>

// One reward in the popup of GetObjectUICtrl: some of a map object or a currency, or anything else with a sprite and a
// text.
struct ShowObjectData {
    int32_t id = -1;  // -1: shows name and describe instead of id and count
    int32_t count = -1;
    std::string name;  // of a sprite
    std::string describe;
    int32_t rarityLevel = 0;
};
