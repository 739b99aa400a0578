#pragma once
#include <cstdint>
#include <vector>

#include "engine/core/Math.h"

namespace engine {

// Some whole pixels of a sheet; right and bottom lie outside.
struct PixelBox {
    int left = 0, top = 0, right = 0, bottom = 0;

    PixelBox Common(const PixelBox& o) const
    {
        return {std::max(left, o.left), std::max(top, o.top), std::min(right, o.right), std::min(bottom, o.bottom)};
    }
};

// Pixels to draw on without a graphics card: 0xAARRGGBB, colours multiplied by their opacity. What glows has none, and
// so adds itself to what lies below.
struct Sheet {
    Sheet() = default;
    Sheet(int width, int height) : width(width), height(height), pixels(size_t(width) * size_t(height) + spare) {}

    uint32_t* Row(int y) { return pixels.data() + size_t(y) * size_t(width); }
    const uint32_t* Row(int y) const { return pixels.data() + size_t(y) * size_t(width); }

    PixelBox Whole() const { return {0, 0, width, height}; }
    void Fill(const PixelBox& box, uint32_t ink);  // which may be clear in part

    int width = 0, height = 0;
    static constexpr size_t spare = 3;  // pixels behind the last one, for several are drawn at a time
    std::vector<uint32_t> pixels;
};

// A picture just as it comes to lie on a sheet. It knows its clear pixels, which cost nothing, and its solid ones,
// which are simply copied.
class Stamp {
public:
    explicit Stamp(const Sheet& picture);

    // Within the box, which lies within the sheet.
    void Draw(Sheet& to, const PixelBox& clip, int left, int top) const;
    int64_t Bytes() const { return int64_t(runs.size() * sizeof(Run) + pixels.size() * sizeof(uint32_t)); }

private:
    struct Run {
        uint16_t x, y, count;
        bool isSolid;
    };
    static int Stored(const Run& run);

    std::vector<Run> runs;  // from the top
    std::vector<uint32_t> pixels;
};

}  // namespace engine
