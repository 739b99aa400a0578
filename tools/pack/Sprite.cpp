#include "tools/pack/Sprite.h"

#include <algorithm>
#include <charconv>
#include <cmath>

#include "engine/assets/Files.h"
#include "engine/core/Text.h"

namespace pack {
namespace {

// Objects of the map have more pixels than the ground, so that they stay sharp when the player looks closer.
constexpr float objectUnits = 96;
constexpr float mostGrowth = 1.6f;  // a glyph that is enlarged more gets larger, but not sharper

constexpr float hoverHeight = 0.4f;
constexpr float companionSize = 0.42f, badgeSize = 0.4f, faceSize = 0.5f, baseWidth = 1.1f;

struct Base {
    const char* name;
    uint32_t color;
    int fromLevel;
};
constexpr Base bases[] = {{"soil", 0xB07B4E, 4}, {"stone", 0xC9CFDD, 7}, {"gold", 0xFFD25A, 10}};

uint32_t ReadColor(const Line& line, const std::string& text)
{
    uint32_t color = 0;
    auto end = text.data() + text.size();
    if (text.size() != 7 || text[0] != '#' || std::from_chars(text.data() + 1, end, color, 16).ptr != end) {
        line.Fail("not a colour like #RRGGBB: " + text);
    }
    return color;
}

// "flower_1..10" names the levels 1 to 10 of "flower_".
struct Levels {
    std::string stem;
    int first = 0, last = 0;
};

std::optional<Levels> ReadLevels(const Line& line)
{
    const std::string& name = line.words[0];
    size_t dots = name.find("..");
    if (dots == std::string::npos) return {};
    size_t digits = name.substr(0, dots).find_last_not_of("0123456789") + 1;
    if (digits == dots || dots + 2 == name.size()) line.Fail("levels are written like flower_1..10: " + name);
    Levels levels{name.substr(0, digits)};
    levels.first = int(line.Number(name.substr(digits, dots - digits)));
    levels.last = int(line.Number(name.substr(dots + 2)));
    if (levels.last < levels.first) line.Fail("levels count upwards: " + name);
    return levels;
}

// The recipes of a chain follow from the level: a new glyph every few levels, a companion on even levels, and a better
// base with time. Levels that fly have no base.
std::vector<Recipe> ReadChain(Line& line, const Levels& levels, const Recipe& common)
{
    auto growth = engine::text::Split(line.Take("size", "1.05+0.1"), '+');
    if (growth.size() != 2) line.Fail("a chain has a first size and a growth, such as size=1.05+0.1");
    float size = line.Number(growth[0]), step = line.Number(growth[1]);
    float cells = line.TakeNumber("cells", 1) > 1 ? 1.8f : 1;
    int freeFrom = int(line.TakeNumber("free", 1000));
    std::string companion = line.Take("companion");
    if (line.words.size() == 1) {
        for (int level = levels.first; level <= levels.last; ++level) {
            line.words.push_back(levels.stem + std::to_string(level) + ".svg");
        }
    }
    size_t glyphs = line.words.size() - 1;

    std::vector<Recipe> recipes;
    int count = levels.last - levels.first + 1;
    for (int i = 0; i < count; ++i) {
        int level = levels.first + i;
        Recipe& recipe = recipes.emplace_back(common);
        recipe.name = levels.stem + std::to_string(level);
        if (common.id) recipe.id = common.id + i;
        auto own = engine::text::Split(line.words[1 + size_t(i) * glyphs / size_t(count)], '/');
        recipe.source = own[0];
        if (own.size() > 1) recipe.color = line.Number(own[1]);
        if (own.size() > 2) recipe.paint.change.saturation *= line.Number(own[2]);
        recipe.size = std::min(size + step * float(level), 2.1f) * cells;
        if (level % 2 == 0) recipe.companion = companion;
        if (level >= freeFrom) {
            recipe.hover = hoverHeight;
            continue;
        }
        for (const Base& base : bases) {
            if (common.base.empty() && level >= base.fromLevel) recipe.base = base.name;
        }
    }
    return recipes;
}

// The picture of a source. With a side, the longer of its sides gets that many pixels.
Picture Source(const Recipe& recipe, const std::string& source, const std::string& folder, Glyphs& glyphs, int side = 0)
{
    if (source.ends_with(".svg")) {
        auto bytes = engine::Files::Read(folder + "/" + source);
        if (!bytes) throw Failure(recipe.place + ": there is no " + source);
        auto picture = Picture::DecodeSvg(*bytes, {side, side});
        if (!picture) throw Failure(recipe.place + ": not an SVG picture: " + source);
        return std::move(*picture);
    }
    const Picture& glyph = glyphs.Get(source);
    if (glyph.Width() == 0) throw Failure(recipe.place + ": the emoji font has no glyph " + source);
    float scale = side ? float(side) / float(std::max(glyph.Width(), glyph.Height())) : 1;
    return glyph.Scaled(std::max(1, int(std::lround(float(glyph.Width()) * scale))),
                        std::max(1, int(std::lround(float(glyph.Height()) * scale))));
}

// A picture and its place: pixels right of and below the foot of the sprite.
struct Layer {
    Picture picture;
    int left = 0, top = 0;
};

// From back to front: the base, the main picture, its face, its companion and its badge.
std::vector<Layer> Layers(const Recipe& recipe, const Picture& main, const std::string& folder, Glyphs& glyphs)
{
    std::vector<Layer> layers;
    int side = std::max(main.Width(), main.Height()), right = (main.Width() + 1) / 2;
    auto base = std::find_if(std::begin(bases), std::end(bases), [&](const Base& b) { return recipe.base == b.name; });
    if (base != std::end(bases)) {
        Picture stand = Source(recipe, "base.svg", folder, glyphs, int(baseWidth * float(main.Width())));
        // The sprite's foot is in the middle of the base's upper side.
        int left = -stand.Width() / 2, top = -stand.Height() * 34 / 80;
        layers.push_back({Painted(stand, {.tint = engine::Color::Hex(base->color)}), left, top});
    }
    layers.push_back({main, -main.Width() / 2, -main.Height()});
    if (!recipe.face.empty()) {
        Picture small = Source(recipe, recipe.face, folder, glyphs, int(faceSize * float(side)));
        int left = -small.Width() / 2, top = -(main.Height() + small.Height()) / 2;
        layers.push_back({std::move(small), left, top});
    }
    if (!recipe.companion.empty()) {
        Picture small = Source(recipe, recipe.companion, folder, glyphs, int(companionSize * float(side)));
        int left = right - small.Width() * 3 / 10, top = side * 8 / 100 - small.Height();
        layers.push_back({std::move(small), left, top});
    }
    if (!recipe.badge.empty()) {
        Picture small = Source(recipe, recipe.badge, folder, glyphs, int(badgeSize * float(side)));
        int left = right - small.Width() * 3 / 4, top = -main.Height() - small.Height() / 4;
        layers.push_back({std::move(small), left, top});
    }
    return layers;
}

}  // namespace

std::vector<Recipe> ReadRecipes(Line line)
{
    Recipe recipe;
    recipe.place = line.Place();
    recipe.id = int(line.TakeNumber("id", 0));
    recipe.paint.change.hue = line.TakeNumber("hue", 0);
    recipe.paint.change.saturation = line.TakeNumber("saturation", 1);
    recipe.paint.change.value = line.TakeNumber("brightness", 1);
    if (line.Has("tint")) recipe.paint.tint = engine::Color::Hex(ReadColor(line, line.Take("tint")));
    if (line.Has("color")) recipe.color = line.TakeNumber("color", 0);
    if (line.Has("outline")) recipe.outline = ReadColor(line, line.Take("outline"));
    recipe.flip = line.Take("flip", "no") == "yes";
    recipe.badge = line.Take("badge");
    recipe.face = line.Take("face");
    recipe.base = line.Take("base");
    bool known = recipe.base.empty() || recipe.base == "none" ||
                 std::any_of(std::begin(bases), std::end(bases), [&](const Base& b) { return recipe.base == b.name; });
    if (!known) line.Fail("unknown base: " + recipe.base);

    auto border = line.TakeNumbers("border");
    if (border.size() == 1) border.resize(4, border[0]);
    if (!border.empty() && border.size() != 4) line.Fail("a border has one number or four: left, top, right, bottom");
    std::copy(border.begin(), border.end(), recipe.border.begin());
    auto pivot = line.TakeNumbers("pivot");
    if (!pivot.empty() && pivot.size() != 2) line.Fail("a pivot has two numbers");
    if (!pivot.empty()) recipe.pivot = {pivot[0], pivot[1]};

    std::vector<Recipe> recipes;
    if (auto levels = ReadLevels(line)) {
        recipes = ReadChain(line, *levels, recipe);
    } else {
        if (line.words.size() > 2) line.Fail("only chains have several glyphs");
        recipe.name = line.words[0];
        recipe.source = line.words.size() > 1 ? line.words[1] : recipe.name + ".svg";
        recipe.companion = line.Take("companion");
        if (line.Has("size") && (recipe.size = line.TakeNumber("size", 0)) <= 0) line.Fail("a size is above 0");
        recipe.hover = line.TakeNumber("hover", 0);
        recipes.push_back(recipe);
    }
    line.Finish();
    return recipes;
}

Sprite DrawSprite(const Recipe& recipe, const std::string& folder, Glyphs& glyphs)
{
    Sprite sprite{recipe.name, recipe.id};
    sprite.border = recipe.border;
    Picture main = Source(recipe, recipe.source, folder, glyphs);
    int side = std::max(main.Width(), main.Height());
    bool glyph = !recipe.source.ends_with(".svg");
    if (recipe.size > 0) {
        sprite.units = glyph ? std::min(objectUnits, mostGrowth * float(side) / recipe.size) : objectUnits;
        side = int(std::lround(recipe.size * sprite.units));
        main = Source(recipe, recipe.source, folder, glyphs, side);
    }
    if (recipe.color) main = Recolored(main, *recipe.color);
    main = Painted(main, recipe.paint);
    if (recipe.flip) main = Mirrored(main);

    std::vector<Layer> layers = Layers(recipe, main, folder, glyphs);

    // Glyphs and objects get a transparent pixel on each side, so that their edges stay soft when they are turned.
    // Frames and ground have to meet without a gap.
    int clear = glyph || recipe.size > 0 ? 1 : 0;
    int left = 0, top = 0, right = 0, bottom = 0;
    for (const Layer& layer : layers) {
        left = std::min(left, layer.left - clear);
        top = std::min(top, layer.top - clear);
        right = std::max(right, layer.left + layer.picture.Width() + clear);
        bottom = std::max(bottom, layer.top + layer.picture.Height() + clear);
    }
    Picture whole(right - left, bottom - top);
    for (const Layer& layer : layers) Put(whole, layer.picture, layer.left - left, layer.top - top);
    int rim = recipe.outline ? std::max(2, side / 32) : 0;
    if (rim) whole = Outlined(whole, *recipe.outline, rim);

    if (recipe.pivot) {
        sprite.pivot = *recipe.pivot;
    } else if (recipe.size > 0) {
        sprite.pivot = {float(rim - left) / float(whole.Width()),
                        (float(rim + bottom) - recipe.hover * sprite.units) / float(whole.Height())};
    }
    sprite.picture = std::move(whole);
    return sprite;
}

}  // namespace pack
