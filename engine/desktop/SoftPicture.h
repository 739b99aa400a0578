#pragma once
#include <cstdint>
#include <vector>

#include "engine/assets/Scaling.h"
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

    // For a sheet, from 0 to 1.
    static uint32_t Pack(Four value)
    {
        using Whole = int32_t __attribute__((vector_size(16)));
        Whole bytes = __builtin_convertvector(value * 255 + 0.5f, Whole);
        auto byte = [&](int i) { return uint32_t(std::clamp(bytes[i], 0, 255)); };
        return byte(3) << 24 | byte(0) << 16 | byte(1) << 8 | byte(2);
    }

private:
    int width, height;
    std::vector<Four> pixels;  // with a clear edge around them
};

}  // namespace engine
