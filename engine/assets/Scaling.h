#pragma once
#include <bit>
#include <cstdint>
#include <functional>
#include <vector>

#include "engine/assets/Picture.h"
#include "engine/core/Math.h"

namespace engine {

using Four = float __attribute__((vector_size(16)));  // red, green, blue, opacity

// From 0 to 255 x 255, colours multiplied by the opacity, so that nothing bleeds in from clear pixels.
inline Four Load(const Pixel& pixel)
{
    // All four bytes at once: each is cut out where it stands, and brought down as a number.
    using Whole = int32_t __attribute__((vector_size(16)));
    constexpr Whole places = {0xFF, 0xFF00, 0xFF0000, 0x7F800000};
    constexpr Four down = {1, 1.0f / (1 << 8), 1.0f / (1 << 16), 1.0f / (1 << 23)};
    auto bytes = std::bit_cast<uint32_t>(pixel);
    int32_t whole = int32_t(bytes), half = int32_t(bytes >> 1);
    Four parts = __builtin_convertvector(Whole{whole, whole, whole, half} & places, Four) * down;
    float opacity = parts[3];
    parts[3] = 255;
    return parts * opacity;
}

// Brings a part of a picture to a size and gives it row by row. Every source pixel counts by the area that it covers;
// enlarged, neighbours pass smoothly into each other. Where the part's width or height is negative it is mirrored.
void ScaleRows(const Picture& from, const Rect& part, int width, int height,
               const std::function<void(int y, const std::vector<Four>& row)>& take);

}  // namespace engine
