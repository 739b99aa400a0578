#include "game/core/ColorExtend.h"

#include <charconv>

#include "game/core/Debug.h"

namespace {

// Reads the first `digits` hexadecimal digits in a row as a number. Returns nullopt, and logs an error, if there are
// none.
std::optional<uint32_t> FindHex(std::string_view text, size_t digits)
{
    size_t found = 0;
    for (size_t i = 0; i < text.size(); i++) {
        found = std::isxdigit(static_cast<unsigned char>(text[i])) ? found + 1 : 0;
        if (found < digits) continue;
        uint32_t number = 0;
        std::from_chars(&text[i + 1 - digits], &text[i] + 1, number, 16);
        return number;
    }
    Debug::LogErrorFormat("Input: {0} is not valid hex color string", text);
    return {};
}

}  // namespace

engine::Color ColorExtend::ParseHexString(std::string_view text)
{
    return engine::Color::Hex(FindHex(text, 6).value_or(0));
}

engine::Color ColorExtend::ParseHexAplaString(std::string_view text)
{
    uint32_t rgba = FindHex(text, 8).value_or(0x000000FF);
    return engine::Color::Hex(rgba >> 8, float(rgba & 255) / 255);
}
