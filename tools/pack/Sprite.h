#pragma once
#include <array>
#include <optional>
#include <string>
#include <vector>

#include "tools/pack/Fonts.h"
#include "tools/pack/Line.h"
#include "tools/pack/Paint.h"

namespace pack {

// What a line of assets/sprites/*.txt says of one sprite: where its picture comes from and what is done to it.
struct Recipe {
    std::string place;  // the file and line, for error messages
    std::string name;
    int id = 0;             // the id of the map object that it shows; 0 for none
    std::string source;     // a glyph of the emoji font, or an SVG file of the folder
    std::string companion;  // a small picture at the right foot
    std::string badge;      // a small picture at the upper right corner
    std::string face;       // a picture in the middle
    std::string base;       // soil, stone or gold under the foot
    float size = 0;         // the longer side in world units; 0 keeps the size of the source
    float hover = 0;        // how far above the ground, in world units
    Paint paint;
    std::optional<float> color;  // another hue for the main colour
    bool flip = false;
    std::optional<uint32_t> outline;
    std::array<int, 4> border{};  // the borders of a sprite that is stretched in nine parts: left, top, right, bottom
    std::optional<std::array<float, 2>> pivot;
};

// The recipes of a line: one, or a whole chain of levels "flower_1..10" whose looks follow from the level.
std::vector<Recipe> ReadRecipes(Line line);

struct Sprite {
    std::string name;
    int id = 0;
    Picture picture;
    std::array<float, 2> pivot{0.5f, 0.5f};  // from the lower left corner, in parts of the size; may lie outside
    std::array<int, 4> border{};
    float units = 64;  // pixels a world unit
    std::string list;  // the file that names it
};

Sprite DrawSprite(const Recipe& recipe, const std::string& folder, Glyphs& glyphs);

}  // namespace pack
