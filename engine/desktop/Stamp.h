#pragma once
#include <cstdint>
#include <vector>

#include "engine/core/Math.h"

namespace engine {

// A rectangle of whole pixels. The column `right` and the row `bottom` are the first ones outside.
struct PixelBox {
    int left = 0, top = 0, right = 0, bottom = 0;

    PixelBox Common(const PixelBox& o) const
    {
        return {std::max(left, o.left), std::max(top, o.top), std::min(right, o.right), std::min(bottom, o.bottom)};
    }
};

// Pixels to draw on without a graphics card: 0xAARRGGBB, with colours multiplied by their opacity. Glowing pixels have
// a colour but no opacity, so their colour is added to what lies below.
struct Sheet {
    Sheet() = default;
    Sheet(int width, int height) : width(width), height(height), pixels(size_t(width) * size_t(height) + spare) {}

    uint32_t* Row(int y) { return pixels.data() + size_t(y) * size_t(width); }
    const uint32_t* Row(int y) const { return pixels.data() + size_t(y) * size_t(width); }

    PixelBox Whole() const { return {0, 0, width, height}; }
    void Fill(const PixelBox& box, uint32_t ink);  // the ink may be partly transparent

    int width = 0, height = 0;
    static constexpr size_t spare = 3;  // additional pixels at the end, because four are drawn at a time
    std::vector<uint32_t> pixels;
};

// A picture that is ready to be copied to a sheet. Transparent pixels are left out, and opaque ones are copied without
// blending.
class Stamp {
public:
    explicit Stamp(const Sheet& picture);

    // Draws the picture with its upper left corner at that place, as far as it lies within `clip`, which must lie
    // within the sheet.
    void Draw(Sheet& to, const PixelBox& clip, int left, int top) const;
    int64_t Bytes() const { return int64_t(runs.size() * sizeof(Run) + pixels.size() * sizeof(uint32_t)); }

private:
    // Neighbouring pixels of a row that are drawn in the same way.
    struct Run {
        uint16_t x, y, count;
        bool isSolid;
    };
    static int Stored(const Run& run);  // how many entries of `pixels` belong to the run

    std::vector<Run> runs;  // sorted from the top down
    std::vector<uint32_t> pixels;
};

}  // namespace engine
