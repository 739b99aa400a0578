#pragma once
#include <string_view>

#include "engine/core/Math.h"

// Colours as tables and texts write them: "#86a15c", with or without the sign, anywhere in the text. One that holds no
// colour gives black and an error in the log.
class ColorExtend {
public:
    static engine::Color ParseHexString(std::string_view text);      // further digits are ignored
    static engine::Color ParseHexAplaString(std::string_view text);  // with alpha: eight digits
};
