#pragma once
#include <bit>
#include <cstdint>
#include <vector>

#include "engine/assets/Picture.h"
#include "engine/core/Math.h"
#include "engine/desktop/Stamp.h"

namespace engine {

// A picture on its way to the screen without a graphics card: scaled, tinted and turned with every source pixel
// counting by the area it covers, which no blit does. Colours are multiplied by their opacity in here, so nothing
// bleeds in from clear pixels.
class SoftPicture {
public:
    // A part of a picture brought to a size in pixels. Where the part's width or height is negative it is mirrored.
    SoftPicture(const Picture& from, const Rect& part, int width, int height, const Color& ink);

    // Fills the sheet with a part of a picture, row by row.
    static void Copy(Sheet& to, const Picture& from, const Rect& part, const Color& ink);
    // Lies askew over the sheet, which gets no other pixels: `corner` is where its upper left corner comes to lie,
    // `across` and `down` are its edges from there.
    void Turn(Sheet& to, Vec2 corner, Vec2 across, Vec2 down) const;

    using Four = float __attribute__((vector_size(16)));  // red, green, blue, opacity
    // From 0 to 255 x 255, colours multiplied by the opacity.
    static Four Load(const Pixel& pixel)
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
    // For a sheet, from 0 to 1.
    static uint32_t Pack(Four value)
    {
        using Whole = int32_t __attribute__((vector_size(16)));
        Whole bytes = __builtin_convertvector(value * 255 + 0.5f, Whole);
        auto byte = [&](int i) { return uint32_t(std::clamp(bytes[i], 0, 255)); };
        return byte(3) << 24 | byte(0) << 16 | byte(1) << 8 | byte(2);
    }

private:
    template <class Take>
    static void Scale(const Picture& from, const Rect& part, int width, int height, const Color& ink, Take take);

    int width, height;
    std::vector<Four> pixels;  // with a clear edge around them
};

}  // namespace engine
