#include "tools/pack/Paint.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace pack {
namespace {

struct Hsv {
    float hue = 0, saturation = 0, value = 0;
};

Hsv ToHsv(Pixel p)
{
    float r = p.r / 255.f, g = p.g / 255.f, b = p.b / 255.f;
    float high = std::max({r, g, b}), range = high - std::min({r, g, b});
    if (range == 0) return {0, 0, high};
    float sector = high == r ? (g - b) / range : high == g ? 2 + (b - r) / range : 4 + (r - g) / range;
    return {std::fmod(sector * 60 + 360, 360.f), range / high, high};
}

Pixel FromHsv(const Hsv& color, uint8_t opacity)
{
    // Red, green and blue follow the same curve around the circle of hues, shifted by 5, 3 and 1 sixths of it.
    auto part = [&](float begin) {
        float k = std::fmod(begin + color.hue / 60, 6.f);
        float value = color.value * (1 - color.saturation * std::clamp(std::min(k, 4 - k), 0.f, 1.f));
        return uint8_t(std::lround(value * 255));
    };
    return {part(5), part(3), part(1), opacity};
}

float Light(Pixel p) { return (0.299f * p.r + 0.587f * p.g + 0.114f * p.b) / 255; }

uint8_t Mixed(uint8_t from, uint8_t to, float part) { return uint8_t(std::lround(from + (to - from) * part)); }

Pixel Mixed(Pixel from, Pixel to, float part)
{
    return {Mixed(from.r, to.r, part), Mixed(from.g, to.g, part), Mixed(from.b, to.b, part), from.a};
}

// The hue of the colour that fills most of a picture.
float MainHue(const Picture& picture)
{
    struct Range {
        float amount = 0, hues = 0;
    };
    std::array<Range, 24> ranges;
    for (Pixel pixel : picture.Pixels()) {
        Hsv color = ToHsv(pixel);
        Range& range = ranges[size_t(color.hue / 15) % ranges.size()];
        range.amount += color.saturation * pixel.a;
        range.hues += color.hue * color.saturation * pixel.a;
    }
    auto more = [](const Range& a, const Range& b) { return a.amount < b.amount; };
    const Range& most = *std::max_element(ranges.begin(), ranges.end(), more);
    return most.amount > 0 ? most.hues / most.amount : 0;
}

template <class F>
Picture Each(const Picture& picture, F&& change)
{
    Picture result(picture.Width(), picture.Height());
    for (int y = 0; y < picture.Height(); ++y) {
        for (int x = 0; x < picture.Width(); ++x) result.Set(x, y, change(x, y));
    }
    return result;
}

}  // namespace

Picture Painted(const Picture& picture, const Paint& paint)
{
    if (paint == Paint()) return picture;
    return Each(picture, [&](int x, int y) {
        Pixel pixel = picture.At(x, y);
        engine::Color color{pixel.r / 255.f, pixel.g / 255.f, pixel.b / 255.f};
        color = Recoloured(color, paint.change) * paint.tint;
        auto byte = [](float part) { return uint8_t(std::lround(part * 255)); };
        return Pixel{byte(color.r), byte(color.g), byte(color.b), pixel.a};
    });
}

Picture Recolored(const Picture& picture, float hue)
{
    constexpr float same = 50, other = 85;  // degrees from the main hue
    float main = MainHue(picture);
    return Each(picture, [&](int x, int y) {
        Pixel pixel = picture.At(x, y);
        Hsv color = ToHsv(pixel);
        float away = std::abs(std::remainder(color.hue - main, 360.f));
        float part = std::clamp((other - away) / (other - same), 0.f, 1.f);
        if (part == 0 || pixel.a == 0) return pixel;

        color.hue = std::fmod(color.hue - main + hue + 720, 360.f);
        float light = Light(pixel), now = std::max(0.01f, Light(FromHsv(color, pixel.a)));
        if (now < light) color.value = std::min(1.f, color.value * light / now);
        Pixel turned = FromHsv(color, pixel.a);
        now = Light(turned);
        if (now < light) turned = Mixed(turned, {255, 255, 255, 255}, 0.5f * (light - now) / (1 - now));
        return Mixed(pixel, turned, part);
    });
}

Picture CutToVisible(const Picture& picture)
{
    constexpr int visible = 8;
    int left = picture.Width(), top = picture.Height(), right = 0, bottom = 0;
    for (int y = 0; y < picture.Height(); ++y) {
        for (int x = 0; x < picture.Width(); ++x) {
            if (picture.At(x, y).a < visible) continue;
            left = std::min(left, x), right = std::max(right, x + 1);
            top = std::min(top, y), bottom = std::max(bottom, y + 1);
        }
    }
    return right ? picture.Cut(left, top, right - left, bottom - top) : Picture();
}

Picture Mirrored(const Picture& picture)
{
    return Each(picture, [&](int x, int y) { return picture.At(picture.Width() - 1 - x, y); });
}

Picture Outlined(const Picture& picture, uint32_t color, int width)
{
    Picture grown(picture.Width() + 2 * width, picture.Height() + 2 * width);
    Picture result = Each(grown, [&](int x, int y) {
        float most = 0;
        for (int dy = -width; dy <= width; ++dy) {
            for (int dx = -width; dx <= width; ++dx) {
                float cover = std::clamp(float(width) + 0.5f - std::hypot(float(dx), float(dy)), 0.f, 1.f);
                most = std::max(most, cover * picture.At(x - width + dx, y - width + dy).a);
            }
        }
        return Pixel{uint8_t(color >> 16), uint8_t(color >> 8), uint8_t(color), uint8_t(std::lround(most))};
    });
    Put(result, picture, width, width);
    return result;
}

void Put(Picture& onto, const Picture& picture, int left, int top)
{
    for (int y = 0; y < picture.Height(); ++y) {
        for (int x = 0; x < picture.Width(); ++x) {
            Pixel front = picture.At(x, y), behind = onto.At(left + x, top + y);
            if (front.a == 0) continue;
            float cover = front.a / 255.f, rest = behind.a / 255.f * (1 - cover), all = cover + rest;
            auto mix = [&](uint8_t a, uint8_t b) { return uint8_t(std::lround((a * cover + b * rest) / all)); };
            onto.Set(left + x, top + y,
                     {mix(front.r, behind.r), mix(front.g, behind.g), mix(front.b, behind.b),
                      uint8_t(std::lround(all * 255))});
        }
    }
}

}  // namespace pack
