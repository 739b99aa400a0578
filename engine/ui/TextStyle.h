#pragma once
#include <string_view>

#include "engine/core/Math.h"

namespace engine {

// How a kind of text looks all over the game. Templates name one: style=title.
struct TextStyle {
    std::string_view name;
    std::string_view font;
    float size;
    Color color;
    Color outline;
    float outlineWidth;  // 0 for none
    float thicken;       // how much bolder than the font's own letters
    float shadow;        // how far below the letters a shadow in the outline's colour lies

    static const TextStyle& Named(std::string_view name);  // an unknown one is "body", with a log line
};

}  // namespace engine
