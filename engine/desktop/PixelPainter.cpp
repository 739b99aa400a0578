#include "engine/desktop/PixelPainter.h"

namespace engine {

void PixelPainter::SetClip(std::optional<Rect> pixels)
{
    Rect whole{0, 0, view.target.x, view.target.y};
    clip = pixels ? pixels->Common(whole) : whole;
}

PixelPainter::Corners PixelPainter::Place(const Affine& world, const Rect& box) const
{
    Vec2 corner = view.ToPixel(world.Point({box.x, box.y + box.height, 0}).XY());
    Vec2 across = world.x.XY() * (box.width * view.scale), down = world.y.XY() * (-box.height * view.scale);
    return {corner, {across.x, -across.y}, {down.x, -down.y}};
}

Rect PixelPainter::Corners::Bounds() const
{
    return {corner.x + std::min(across.x, 0.0f) + std::min(down.x, 0.0f),
            corner.y + std::min(across.y, 0.0f) + std::min(down.y, 0.0f), std::abs(across.x) + std::abs(down.x),
            std::abs(across.y) + std::abs(down.y)};
}

void PixelPainter::Picture(const Texture* texture, const Rect& part, const Affine& world, const Rect& box,
                           const Color& color, Blend blend)
{
    Color ink = color.WithAlpha(color.a * alpha);
    if (!(ink.a > 0)) return;
    Corners at = Place(world, box);
    if (!at.Bounds().Overlaps(clip)) return;
    if (std::abs(at.across.y) < 0.01f && std::abs(at.down.x) < 0.01f) {
        DrawUpright(texture, part, at, ink, blend);
    } else {
        DrawRotated(texture, part, at, ink, blend);
    }
}

void PixelPainter::DrawUpright(const Texture* texture, Rect part, const Corners& at, const Color& ink, Blend blend)
{
    float x = at.corner.x, y = at.corner.y, right = x + at.across.x, bottom = y + at.down.y;
    if (right < x) {
        std::swap(x, right);
        part = {part.x + part.width, part.y, -part.width, part.height};
    }
    if (bottom < y) {
        std::swap(y, bottom);
        part = {part.x, part.y + part.height, part.width, -part.height};
    }
    if (right - x > largest || bottom - y > largest) {
        Rect whole = Rect::Between({x, y}, {right, bottom}), seen = whole.Common(clip);
        Vec2 texelsPerPixel{part.width / whole.width, part.height / whole.height};
        part = {part.x + (seen.x - x) * texelsPerPixel.x, part.y + (seen.y - y) * texelsPerPixel.y,
                seen.width * texelsPerPixel.x, seen.height * texelsPerPixel.y};
        x = seen.x;
        y = seen.y;
        right = seen.Max().x;
        bottom = seen.Max().y;
    }
    // Edges often lie in the middle of a pixel, and an edge that two boxes share may differ by a tiny error. It must be
    // rounded to the same pixel for both, otherwise the background shows between them.
    constexpr float half = 0.501f;
    int left = int(std::floor(x + half)), top = int(std::floor(y + half));
    int width = int(std::floor(right + half)) - left, height = int(std::floor(bottom + half)) - top;
    // Boxes of plain colour are at least a pixel thick, so that thin lines stay visible.
    if (!texture) width = std::max(width, 1), height = std::max(height, 1);
    if (width > 0 && height > 0) DrawBox(texture, part, {left, top, width, height}, ink, blend);
}

void PixelPainter::DrawRotated(const Texture* texture, const Rect& part, const Corners& at, const Color& ink,
                               Blend blend)
{
    Vec2 c = at.corner, end = part.Max();
    Vertex vertices[] = {{c, part.Min(), ink},
                         {c + at.across, {end.x, part.y}, ink},
                         {c + at.across + at.down, end, ink},
                         {c + at.down, {part.x, end.y}, ink}};
    constexpr int indices[] = {0, 1, 2, 0, 2, 3};
    DrawTriangles(texture, vertices, indices, at.Bounds().Common(clip), blend);
}

void PixelPainter::Mesh(const Texture* texture, std::span<const Vertex> vertices, std::span<const int> indices,
                        const Affine& world, Blend blend)
{
    if (!(alpha > 0) || vertices.empty()) return;
    std::vector<Vertex> placed(vertices.begin(), vertices.end());
    Vec2 min = view.ToPixel(world.Point(placed[0].place).XY()), max = min;
    for (Vertex& vertex : placed) {
        vertex.place = view.ToPixel(world.Point(vertex.place).XY());
        vertex.color.a *= alpha;
        min = {std::min(min.x, vertex.place.x), std::min(min.y, vertex.place.y)};
        max = {std::max(max.x, vertex.place.x), std::max(max.y, vertex.place.y)};
    }
    Rect covered = Rect::Between(min, max);
    if (covered.Overlaps(clip)) DrawTriangles(texture, placed, indices, covered.Common(clip), blend);
}

engine::Picture PixelPainter::Straight(int width, int height, std::vector<Pixel> pixels)
{
    engine::Picture picture(width, height);
    const Pixel* next = pixels.data();
    for (int y = 0; y < height; y++) {
        for (int x = 0; x < width; x++) {
            Pixel p = *next++;
            if (p.a > 0 && p.a < 255) {
                auto whole = [&](uint8_t value) { return uint8_t(std::min(255, value * 255 / p.a)); };
                p = {whole(p.r), whole(p.g), whole(p.b), p.a};
            }
            picture.Set(x, y, p);
        }
    }
    return picture;
}

}  // namespace engine
