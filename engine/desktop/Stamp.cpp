#include "engine/desktop/Stamp.h"

#include <cstring>

namespace engine {
namespace {

constexpr int atOnce = 4;  // pixels
using Bytes = uint8_t __attribute__((vector_size(16)));
using Words = uint16_t __attribute__((vector_size(16)));
using Signed = int16_t __attribute__((vector_size(16)));

// Four pixels, with 16 bits for each colour value so that they can be multiplied.
struct Four {
    Words first, second;

    explicit Four(const uint32_t* pixels)
    {
        Bytes all;
        std::memcpy(&all, pixels, sizeof(all));
        constexpr Bytes none{};
        first = Words(__builtin_shufflevector(all, none, 0, 16, 1, 17, 2, 18, 3, 19, 4, 20, 5, 21, 6, 22, 7, 23));
        second =
            Words(__builtin_shufflevector(all, none, 8, 16, 9, 17, 10, 18, 11, 19, 12, 20, 13, 21, 14, 22, 15, 23));
    }
    void Store(uint32_t* pixels) const
    {
        Bytes all = __builtin_shufflevector(Bytes(first), Bytes(second), 0, 2, 4, 6, 8, 10, 12, 14, 16, 18, 20, 22, 24,
                                            26, 28, 30);
        std::memcpy(pixels, &all, sizeof(all));
    }
};

// Blends the pixels `above` over the pixels `below`.
Words Cover(Words below, Words above)
{
    Words shown = below * (255 - __builtin_shufflevector(above, above, 3, 3, 3, 3, 7, 7, 7, 7)) + 128;
    Words sum = above + ((shown + (shown >> 8)) >> 8);  // a quick way to divide by 255
    return sum | Words(Signed(sum) > 255);              // glowing pixels cannot get brighter than white
}

[[gnu::always_inline]] inline void Cover(uint32_t* below, const Four& above)
{
    Four four(below);
    four.first = Cover(four.first, above.first);
    four.second = Cover(four.second, above.second);
    four.Store(below);
}

// Blends fewer than four pixels. Transparent ones, which change nothing, fill the rest.
[[gnu::noinline]] void CoverLast(uint32_t* below, const uint32_t* above, int count)
{
    uint32_t last[atOnce] = {};
    std::copy_n(above, count, last);
    Cover(below, Four(last));
}

enum class Kind { Clear, Solid, Soft };

Kind KindOf(uint32_t pixel) { return pixel == 0 ? Kind::Clear : pixel >> 24 == 255 ? Kind::Solid : Kind::Soft; }

// Counts the pixels from `from` up to the first one of another kind.
int CountAlike(const uint32_t* from, const uint32_t* end, Kind kind)
{
    const uint32_t* at = from;
    while (at < end && KindOf(*at) == kind) at++;
    return int(at - from);
}

}  // namespace

void Sheet::Fill(const PixelBox& box, uint32_t ink)
{
    const uint32_t inks[atOnce] = {ink, ink, ink, ink};
    const Four four(inks);
    for (int y = box.top; y < box.bottom; y++) {
        uint32_t* at = Row(y) + box.left;
        int count = std::max(box.right - box.left, 0);
        if (ink >> 24 == 255) {
            for (; count >= atOnce; count -= atOnce, at += atOnce) std::memcpy(at, inks, sizeof(inks));
            std::copy_n(inks, count, at);
        } else {
            for (; count >= atOnce; count -= atOnce, at += atOnce) Cover(at, four);
            if (count > 0) CoverLast(at, inks, count);
        }
    }
}

// Short stretches of transparent or opaque pixels become part of the run of partly transparent ones around them,
// because each additional run takes time.
Stamp::Stamp(const Sheet& picture)
{
    constexpr int isShort = 8;
    for (int y = 0; y < picture.height; y++) {
        const uint32_t *at = picture.Row(y), *end = at + picture.width, *row = at;
        while (at < end) {
            at += CountAlike(at, end, Kind::Clear);
            if (at == end) break;
            const uint32_t* from = at;
            int solid = CountAlike(at, end, Kind::Solid);
            bool isSolid = solid >= isShort;
            if (isSolid) at += solid;
            while (!isSolid && at < end) {
                Kind kind = KindOf(*at);
                int count = CountAlike(at, end, kind);
                if (kind != Kind::Soft && (count >= isShort || (kind == Kind::Clear && at + count == end))) break;
                at += count;
            }
            runs.push_back({uint16_t(from - row), uint16_t(y), uint16_t(at - from), isSolid});
            pixels.insert(pixels.end(), from, at);
            pixels.resize(pixels.size() + size_t(Stored(runs.back()) - runs.back().count));
        }
    }
    runs.shrink_to_fit();
    pixels.shrink_to_fit();
}

// Runs that are not solid are padded with transparent pixels to a multiple of four, because four are blended at a time.
int Stamp::Stored(const Run& run) { return run.isSolid ? run.count : (run.count + atOnce - 1) / atOnce * atOnce; }

void Stamp::Draw(Sheet& to, const PixelBox& clip, int left, int top) const
{
    const uint32_t* next = pixels.data();
    for (const Run& run : runs) {
        const uint32_t* from = next;
        next += Stored(run);
        int y = top + run.y;
        if (y < clip.top) continue;
        if (y >= clip.bottom) break;
        int x = left + run.x, first = std::max(x, clip.left), end = std::min(x + run.count, clip.right);
        if (first >= end) continue;
        from += first - x;
        uint32_t* at = to.Row(y) + first;
        int count = end - first;
        if (run.isSolid) {
            std::copy_n(from, count, at);
            continue;
        }
        // The last pixels of a run are followed by padding, so they are blended as four, too, unless the run is cut.
        const int least = count == run.count ? 1 : atOnce;
        for (; count >= least; count -= atOnce, at += atOnce, from += atOnce) Cover(at, Four(from));
        if (count > 0) CoverLast(at, from, count);
    }
}

}  // namespace engine
