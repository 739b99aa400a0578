#pragma once
#include <bit>
#include <cstdint>
#include <functional>
#include <vector>

#include "engine/assets/Picture.h"
#include "engine/core/Math.h"

namespace engine {

using Four = float __attribute__((vector_size(16)));  // red, green, blue, opacity

// A pixel as numbers from 0 to 255 x 255. Its colours are multiplied by its opacity, so that transparent pixels do not
// tint their neighbours when pixels are added up.
inline Four Premultiplied(const Pixel& pixel)
{
    // Converts all four bytes at once: masks select the bytes in place, and factors scale them down. The highest byte
    // is first shifted right by one bit, to keep the sign bit clear.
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

// Scales a part of a picture to the given size and passes the result to `take` row by row. When it shrinks, every
// source pixel counts by the area that it covers; when it grows, neighbouring pixels blend into each other. A negative
// width or height of `part` mirrors it.
void ScaleRows(const Picture& from, const Rect& part, int width, int height,
               const std::function<void(int y, const std::vector<Four>& row)>& take);

}  // namespace engine
