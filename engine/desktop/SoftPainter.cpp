#include "engine/desktop/SoftPainter.h"

#include "engine/assets/Texture.h"
#include "engine/desktop/Device.h"
#include "engine/desktop/SoftPicture.h"

namespace engine {
namespace {

uint32_t InkOf(const Color& color, Blend blend = Blend::Normal)
{
    uint32_t ink = SoftPicture::Pack(Four{color.r * color.a, color.g * color.a, color.b * color.a, color.a});
    return blend == Blend::Add ? ink & 0xFFFFFF : ink;  // ink without opacity is added to what lies below
}

// Two triangles that form a box that is not rotated, as those of letters do. The box has one colour, or is shaded from
// the top to the bottom.
struct BoxShape {
    Rect box, part;
    Color top, bottom;

    static std::optional<BoxShape> Of(std::span<const Vertex> all, const int* six)
    {
        // The corners of the box, from the lower left clockwise.
        const Vertex &a = all[size_t(six[0])], &b = all[size_t(six[1])], &c = all[size_t(six[2])],
                     &d = all[size_t(six[5])];
        if (six[3] != six[0] || six[4] != six[2]) return {};
        if (!(a.color == d.color && b.color == c.color)) return {};
        if (a.place.x != b.place.x || c.place.x != d.place.x || a.place.y != d.place.y || b.place.y != c.place.y ||
            a.picture.x != b.picture.x || c.picture.x != d.picture.x || a.picture.y != d.picture.y ||
            b.picture.y != c.picture.y) {
            return {};
        }
        return BoxShape{Rect::Between(a.place, c.place), Rect::Between(b.picture, d.picture), b.color, a.color};
    }
    bool IsShaded() const { return !(top == bottom); }
};

}  // namespace

void SoftPainter::BeginFrame()
{
    Vec2 size = Device::ScreenSize();
    int width = int(size.x), height = int(size.y);
    if (screen->width != width || screen->height != height) *screen = Sheet(width, height);
    screen->Fill(screen->Whole(), InkOf({0, 0, 0}));
}

void SoftPainter::EndFrame() { stamps.EndFrame(); }

void SoftPainter::Begin(const View& now, Texture* into, const Color& background)
{
    auto sheet = into ? std::make_shared<Sheet>(int(now.target.x), int(now.target.y)) : screen;
    outer.push_back(std::exchange(drawn, {now, into, sheet}));
    SelectTarget();
    if (background.a > 0) sheet->Fill(sheet->Whole(), InkOf(background));
}

void SoftPainter::End()
{
    if (drawn.into) drawn.into->SetPicture(Read(*drawn.sheet));
    drawn = outer.back();
    outer.pop_back();
    SelectTarget();
}

void SoftPainter::SelectTarget()
{
    view = drawn.view;
    SetClip({});
}

PixelBox SoftPainter::ClipBox() const
{
    return drawn.sheet->Whole().Common({int(std::lround(clip.x)), int(std::lround(clip.y)),
                                        int(std::lround(clip.Max().x)), int(std::lround(clip.Max().y))});
}

void SoftPainter::Put(const Stamp& stamp, int left, int top) { stamp.Draw(*drawn.sheet, ClipBox(), left, top); }

// ---- pictures

void SoftPainter::DrawBox(const Texture* texture, const Rect& part, const Box& box, const Color& ink, Blend blend)
{
    if (texture) return Put(stamps.Upright(*texture, part, box.width, box.height, ink, blend), box.left, box.top);
    PixelBox all{box.left, box.top, box.left + box.width, box.top + box.height};
    drawn.sheet->Fill(ClipBox().Common(all), InkOf(ink, blend));
}

void SoftPainter::DrawRotated(const Texture* texture, const Rect& part, const Corners& at, const Color& ink,
                              Blend blend)
{
    Rect covered = at.Bounds();
    if (!texture || std::max(covered.width, covered.height) >= largest) {
        return PixelPainter::DrawRotated(texture, part, at, ink, blend);
    }
    // The stamp has a pixel of room on each side for soft edges. Places are rounded to quarters of a pixel, so that
    // things which hardly move can use the same stamp again.
    int left = int(std::floor(covered.x)) - 1, top = int(std::floor(covered.y)) - 1;
    auto quarters = [](Vec2 v) { return Vec2{std::round(v.x * 4) / 4, std::round(v.y * 4) / 4}; };
    Vec2 corner = quarters(at.corner - Vec2{float(left), float(top)});
    Put(stamps.Turned(*texture, part, quarters(at.across), quarters(at.down), corner, ink, blend), left, top);
}

// ---- triangles

void SoftPainter::Mesh(const Texture* texture, std::span<const Vertex> vertices, std::span<const int> indices,
                       const Affine& world, Blend blend)
{
    if (!(alpha > 0) || DrawBoxes(texture, vertices, indices, world, blend)) return;
    PixelPainter::Mesh(texture, vertices, indices, world, blend);
}

void SoftPainter::DrawTriangles(const Texture* texture, std::span<const Vertex> vertices, std::span<const int> indices,
                                const Rect& covered, Blend blend)
{
    int left = int(std::floor(covered.x)), top = int(std::floor(covered.y));
    int width = int(std::ceil(covered.Max().x)) - left, height = int(std::ceil(covered.Max().y)) - top;
    if (width <= 0 || height <= 0) return;
    Put(stamps.Mesh(texture, vertices, indices, {float(left), float(top)}, width, height, blend), left, top);
}

// Draws a mesh that consists of boxes, such as a text: copying boxes is far quicker than drawing triangles. Draws
// nothing and returns false for any other mesh.
bool SoftPainter::DrawBoxes(const Texture* texture, std::span<const Vertex> vertices, std::span<const int> indices,
                            const Affine& world, Blend blend)
{
    if (indices.size() % 6 != 0 || !world.IsUpright()) return false;
    for (size_t i = 0; i < indices.size(); i += 6) {
        auto shape = BoxShape::Of(vertices, &indices[i]);
        if (!shape || (shape->IsShaded() && texture)) return false;
    }
    for (size_t i = 0; i < indices.size(); i += 6) {
        BoxShape shape = *BoxShape::Of(vertices, &indices[i]);
        if (!shape.IsShaded()) {
            Picture(texture, shape.part, world, shape.box, shape.top, blend);
            continue;
        }
        // A shaded box is drawn as one strip for each visible row of pixels.
        Corners at = Place(world, shape.box);
        float top = std::min(at.corner.y, at.corner.y + at.down.y), height = std::abs(at.down.y);
        int end = int(std::lround(std::min(top + height, clip.Max().y)));
        for (int y = int(std::lround(std::max(top, clip.y))); y < end; y++) {
            Color ink = Lerp(shape.top, shape.bottom, Clamp01((float(y) + 0.5f - at.corner.y) / at.down.y));
            DrawUpright(nullptr, {}, {{at.corner.x, float(y)}, at.across, {0, 1}}, ink.WithAlpha(ink.a * alpha), blend);
        }
    }
    return true;
}

engine::Picture SoftPainter::Read(const Sheet& sheet)
{
    std::vector<Pixel> pixels;
    pixels.reserve(sheet.pixels.size());
    // The sheet has some spare pixels behind its last row.
    for (uint32_t p : std::span(sheet.pixels).first(size_t(sheet.width) * size_t(sheet.height))) {
        pixels.push_back({uint8_t(p >> 16), uint8_t(p >> 8), uint8_t(p), uint8_t(p >> 24)});
    }
    return Straight(sheet.width, sheet.height, std::move(pixels));
}

}  // namespace engine
