#include "engine/scene/Recolour.h"

#include "engine/assets/Texture.h"
#include "engine/core/Game.h"
#include "engine/core/Time.h"

namespace engine {
namespace {

struct Key {
    Life texture;  // not a pointer, because a later texture may have the same address
    uint32_t revision;
    int x, y, width, height;
    Recolour change;
    bool operator==(const Key&) const = default;
};

struct Hash {
    size_t operator()(const Key& key) const
    {
        size_t hash = key.texture.slot;
        auto add = [&](size_t value) { hash = (hash ^ value) * 0x9E3779B97F4A7C15u; };
        add(size_t(key.x) << 32 | size_t(uint32_t(key.y)));
        add(size_t(key.width) << 32 | size_t(uint32_t(key.height)));
        add(size_t(int64_t(key.change.hue * 16)) << 32 | size_t(key.change.saturation * 1024) << 16 |
            size_t(key.change.value * 1024));
        return hash ^ hash >> 32;
    }
};

struct Variant {
    std::unique_ptr<Texture> texture;
    double lastUse;
};

struct State {
    std::unordered_map<Key, Variant, Hash> variants;
    double lastSweep = 0;
};
PerGame<State> S;

constexpr double keptSeconds = 20;

uint8_t ToByte(float value) { return uint8_t(Clamp01(value) * 255 + 0.5f); }

void CutRound(Picture& picture)
{
    float width = float(picture.Width()), height = float(picture.Height());
    for (int y = 0; y < picture.Height(); y++) {
        for (int x = 0; x < picture.Width(); x++) {
            Vec2 away{(x + 0.5f) * 2 / width - 1, (y + 0.5f) * 2 / height - 1};
            // About the distance to the edge of the ellipse in pixels, so that the picture fades out within one pixel.
            float inside = (1 - away.Length()) * std::min(width, height) / 2 + 0.5f;
            Pixel pixel = picture.At(x, y);
            pixel.a = uint8_t(pixel.a * Clamp01(inside));
            picture.Set(x, y, pixel);
        }
    }
}

}  // namespace

Color Recoloured(const Color& color, const Recolour& change)
{
    if (change.grey) {
        float light = std::min((0.299f * color.r + 0.587f * color.g + 0.114f * color.b) * change.value, 1.0f);
        return {light, light, light, color.a};
    }
    // From RGB to HSV, and back after the change.
    float high = std::max({color.r, color.g, color.b}), range = high - std::min({color.r, color.g, color.b});
    float hue = 0;  // in sixths of the circle
    if (range > 0) {
        if (high == color.r) {
            hue = (color.g - color.b) / range;
        } else if (high == color.g) {
            hue = 2 + (color.b - color.r) / range;
        } else {
            hue = 4 + (color.r - color.g) / range;
        }
    }
    hue += change.hue / 60;
    float value = std::min(high * change.value, 1.0f);
    float saturation = high > 0 ? std::min(range / high * change.saturation, 1.0f) : 0;
    // Red, green and blue follow the same curve over the hue, a third of the circle apart.
    auto channel = [&](float begin) {
        float k = begin + hue - 6 * std::floor((begin + hue) / 6);
        return value - value * saturation * Clamp01(std::min(k, 4 - k));
    };
    return {channel(5), channel(3), channel(1), color.a};
}

TexturePart Recoloured(const Texture& texture, const Rect& part, const Recolour& change)
{
    // The width or height of a mirrored part is negative.
    const Vec2 begin = part.Min(), end = part.Max();
    // The part may begin and end within a pixel, so all pixels that it touches are copied.
    int x = int(std::floor(std::min(begin.x, end.x))), y = int(std::floor(std::min(begin.y, end.y)));
    int width = int(std::ceil(std::max(begin.x, end.x))) - x, height = int(std::ceil(std::max(begin.y, end.y))) - y;
    Variant& variant = S().variants[{Life(&texture), texture.Revision(), x, y, width, height, change}];
    if (!variant.texture) {
        Picture picture = texture.Pixels().Cut(x, y, width, height);
        for (int row = 0; row < height; row++) {
            for (int column = 0; column < width; column++) {
                Pixel pixel = picture.At(column, row);
                Color to = Recoloured({pixel.r / 255.0f, pixel.g / 255.0f, pixel.b / 255.0f}, change);
                picture.Set(column, row, {ToByte(to.r), ToByte(to.g), ToByte(to.b), pixel.a});
            }
        }
        if (change.round) CutRound(picture);
        variant.texture = std::make_unique<Texture>(texture.name, std::move(picture));
    }
    variant.lastUse = Time::RealTime();
    return {variant.texture.get(), {part.x - float(x), part.y - float(y), part.width, part.height}};
}

void DropUnusedColours()
{
    double now = Time::RealTime();
    if (now < S().lastSweep + 1) return;
    S().lastSweep = now;
    std::erase_if(S().variants, [now](const auto& one) { return one.second.lastUse < now - keptSeconds; });
}

}  // namespace engine
