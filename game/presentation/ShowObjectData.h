#pragma once
#include <cstdint>
#include <string>

// One row of what a player is shown to have got: some of an object or a currency, or a name and words of its own.
struct ShowObjectData {
    int32_t id = -1;
    int32_t count = -1;
    std::string name;
    std::string describe;
    int32_t rarityLevel = 0;
};
