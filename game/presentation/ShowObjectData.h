#pragma once
#include <cstdint>
#include <string>

// One reward in the popup of GetObjectUICtrl: a map object or currency with its count, or a sprite with a text.
struct ShowObjectData {
    int32_t id = -1;  // -1: shows name and describe instead of id and count
    int32_t count = -1;
    std::string name;  // of a sprite
    std::string describe;
    int32_t rarityLevel = 0;
};
