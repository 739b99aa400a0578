#include "engine/desktop/SoftPicture.h"

namespace engine {
namespace {

// A factor for the colours of ScaleRows, which go up to 255 x 255.
Four TintOf(const Color& ink) { return Four{ink.r * ink.a, ink.g * ink.a, ink.b * ink.a, ink.a} / (255.0f * 255); }

}  // namespace

SoftPicture::SoftPicture(const Picture& from, const Rect& part, int width, int height, const Color& ink)
    : width(width), height(height), pixels(size_t(width + 2) * size_t(height + 2))
{
    ScaleRows(from, part, width, height, [this, tint = TintOf(ink)](int y, const std::vector<Four>& row) {
        Four* to = &pixels[size_t(y + 1) * size_t(this->width + 2) + 1];
        for (const Four& color : row) *to++ = color * tint;
    });
}

void SoftPicture::Copy(Sheet& to, const Picture& from, const Rect& part, const Color& ink)
{
    ScaleRows(from, part, to.width, to.height, [&to, tint = TintOf(ink)](int y, const std::vector<Four>& row) {
        uint32_t* line = to.Row(y);
        for (const Four& color : row) *line++ = Pack(color * tint);
    });
}

void SoftPicture::Turn(Sheet& to, Vec2 corner, Vec2 across, Vec2 down) const
{
    // stepX and stepY are one pixel to the right and one pixel down on the sheet, as distances in the picture.
    float area = across.x * down.y - across.y * down.x;
    if (std::abs(area) < 1e-3f) return;
    Vec2 stepX = Vec2{down.y, -across.y} / area * Vec2{float(width), float(height)};
    Vec2 stepY = Vec2{-down.x, across.x} / area * Vec2{float(width), float(height)};
    for (int y = 0; y < to.height; y++) {
        Vec2 away = Vec2{0.5f, float(y) + 0.5f} - corner;
        // `at` is a place in `pixels`, which have a transparent border of one pixel around the picture.
        Vec2 at = stepX * away.x + stepY * away.y + Vec2{0.5f, 0.5f};
        uint32_t* line = to.Row(y);
        for (int x = 0; x < to.width; x++, at += stepX) {
            if (at.x <= 0 || at.y <= 0 || at.x >= float(width + 1) || at.y >= float(height + 1)) {
                line[x] = 0;
                continue;
            }
            int left = int(at.x), top = int(at.y);
            float u = at.x - float(left), v = at.y - float(top);
            const Four* upper = &pixels[size_t(top) * size_t(width + 2) + size_t(left)];
            const Four* lower = upper + width + 2;
            line[x] = Pack((upper[0] * (1 - u) + upper[1] * u) * (1 - v) + (lower[0] * (1 - u) + lower[1] * u) * v);
        }
    }
}

}  // namespace engine
