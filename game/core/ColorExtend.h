#pragma once
#include <string_view>

#include "engine/core/Math.h"

// Reads colours as tables and texts write them: "#86a15c", with or without the "#", anywhere in the text. A text
// without a colour gives black, and an error in the log.
class ColorExtend {
public:
    static engine::Color ParseHexString(std::string_view text);      // further digits are ignored
    static engine::Color ParseHexAplaString(std::string_view text);  // eight digits, the last two are alpha
};
