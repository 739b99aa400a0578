#include "engine/ui/TextStyle.h"

#include <string>

#include "engine/core/Log.h"

namespace engine {
namespace {

constexpr Color white = Color::Hex(0xFFFFFF), brown = Color::Hex(0x6B4630), ochre = Color::Hex(0x8A6238);
constexpr Color good = Color::Hex(0x2F8A4A), bad = Color::Hex(0xED4671), night = Color::Hex(0x4B3163);

// On cream-coloured panels texts are brown without an outline; everywhere else they are white with a dark outline.
constexpr TextStyle styles[] = {
    {"body", "body", 22, brown, {}, 0, 0, 0},
    {"note", "body", 20, ochre, {}, 0, 0, 0},
    {"small", "body", 18, ochre, {}, 0, 0, 0},
    {"good", "body", 22, good, {}, 0, 0, 0},
    {"bad", "body", 22, bad, {}, 0, 0, 0},
    {"row", "body", 26, brown, {}, 0, 0, 0},
    {"tab", "body", 28, brown, {}, 0, 0, 0},
    {"tab_off", "body", 28, white, Color::Hex(0x9F581E), 3, 0, 0},
    {"headline", "title", 38, brown, {}, 0, 1, 0},
    {"title", "title", 38, white, Color::Hex(0x4F2E86), 3, 1, 2},
    {"map", "body", 20, white, night, 3, 0, 0},
    {"gain", "title", 50, white, night, 6, 2, 0},
    {"loss", "title", 50, white, white, 6, 2, 0},  // for colours too dark for the outline of "gain"
    {"plain", "body", 20, white, {}, 0, 0, 0},
    {"number", "title", 26, white, night, 3, 1, 0},
    {"count", "title", 24, brown, white, 3, 1, 0},  // over a picture on a light card
    {"green", "title", 32, white, Color::Hex(0x2F7A35), 3, 1, 2},
    {"gold", "title", 32, white, Color::Hex(0xA85A14), 3, 1, 2},
    {"gold_short", "title", 32, bad, white, 3, 1, 0},  // a price that the player cannot pay
    {"blue", "title", 32, white, Color::Hex(0x22619B), 3, 1, 2},
    {"grey", "title", 32, white, Color::Hex(0x877B72), 3, 1, 2},
};

}  // namespace

const TextStyle& TextStyle::Named(std::string_view name)
{
    for (const TextStyle& style : styles) {
        if (style.name == name) return style;
    }
    Log::Error("There is no text style \"" + std::string(name) + "\"");
    return styles[0];
}

}  // namespace engine
