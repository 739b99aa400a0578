#pragma once
#include <cstdint>
#include <vector>

#include "engine/assets/Scaling.h"
#include "engine/desktop/Stamp.h"

namespace engine {

// Scales, tints and rotates a picture without a graphics card. Every pixel of the source counts by the area that it
// covers, so the result is smooth. Colours are premultiplied, so the colour of transparent pixels does not show at
// edges.
class SoftPicture {
public:
    // Scales a part of a picture to a size in pixels. A negative width or height of the part mirrors the picture.
    SoftPicture(const Picture& from, const Rect& part, int width, int height, const Color& ink);

    // Fills the sheet with a part of a picture, row by row.
    static void Copy(Sheet& to, const Picture& from, const Rect& part, const Color& ink);
    // Draws the picture rotated on the sheet, and clears all pixels of the sheet around it. The picture's upper left
    // corner comes to lie at `corner`; `across` and `down` are its edges from there.
    void Turn(Sheet& to, Vec2 corner, Vec2 across, Vec2 down) const;

    // Converts a colour with values from 0 to 1 to a pixel of a Sheet.
    static uint32_t Pack(Four value)
    {
        using Whole = int32_t __attribute__((vector_size(16)));
        Whole bytes = __builtin_convertvector(value * 255 + 0.5f, Whole);
        auto byte = [&](int i) { return uint32_t(std::clamp(bytes[i], 0, 255)); };
        return byte(3) << 24 | byte(0) << 16 | byte(1) << 8 | byte(2);
    }

private:
    int width, height;
    std::vector<Four> pixels;  // with a transparent border of one pixel
};

}  // namespace engine
