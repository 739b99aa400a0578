#include "engine/desktop/SdlPainter.h"

#include <SDL.h>

#include "engine/assets/Texture.h"

namespace engine {
namespace {

constexpr int64_t framesKept = 300;
constexpr float largest = 2048;  // pixels of a side that is drawn whole, whether all of it is seen or not

// Colours multiplied by their opacity: nothing bleeds in from clear pixels when the card scales a picture.
const SDL_BlendMode over =
    SDL_ComposeCustomBlendMode(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD,
                               SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD);
const SDL_BlendMode added =
    SDL_ComposeCustomBlendMode(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE, SDL_BLENDOPERATION_ADD, SDL_BLENDFACTOR_ZERO,
                               SDL_BLENDFACTOR_ONE, SDL_BLENDOPERATION_ADD);

SDL_BlendMode Mode(bool multiplied, Blend blend)
{
    if (multiplied) return blend == Blend::Add ? added : over;
    return blend == Blend::Add ? SDL_BLENDMODE_ADD : SDL_BLENDMODE_BLEND;
}

uint8_t Byte(float value) { return uint8_t(Clamp01(value) * 255 + 0.5f); }

SDL_Color Bytes(const Color& c) { return {Byte(c.r), Byte(c.g), Byte(c.b), Byte(c.a)}; }

uint64_t KeyOf(const Texture& texture)
{
    Life life(&texture);
    return uint64_t(life.slot) << 32 | life.number;
}

// Two triangles that make an upright box, as letters are drawn, of one colour or shaded from the top to the bottom.
struct BoxShape {
    Rect box, part;
    Color top, bottom;

    static std::optional<BoxShape> Of(std::span<const Vertex> all, const int* six)
    {
        // From the lower left clockwise.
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

SdlPainter::SdlPainter(SDL_Renderer* renderer) : renderer(renderer), stamps(renderer)
{
    SDL_RendererInfo info{};
    SDL_GetRendererInfo(renderer, &info);
    software = (info.flags & SDL_RENDERER_SOFTWARE) != 0;
    multiplied = !software && SDL_SetRenderDrawBlendMode(renderer, over) == 0;
}

SdlPainter::~SdlPainter()
{
    for (auto& [key, levels] : textures) Free(levels);
}

void SdlPainter::Free(const Levels& levels)
{
    for (SDL_Texture* one : levels.textures) {
        if (one) SDL_DestroyTexture(one);
    }
}

void SdlPainter::BeginFrame()
{
    SDL_SetRenderDrawColor(renderer, 0, 0, 0, 255);
    SDL_RenderClear(renderer);
}

void SdlPainter::EndFrame()
{
    frame++;
    stamps.EndFrame();
    if (frame % framesKept != 0) return;
    std::erase_if(textures, [this](const auto& one) {
        if (one.second.used > frame - framesKept) return false;
        Free(one.second);
        return true;
    });
}

void SdlPainter::Begin(const View& now, Texture* into, const Color& background)
{
    outer.push_back(std::exchange(drawn, {now, into}));
    if (into) {
        drawn.texture = SDL_CreateTexture(renderer, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_TARGET,
                                          int(now.target.x), int(now.target.y));
    }
    GoOn();
    if (into || background.a > 0) {
        SDL_Color c = Bytes(background);
        SDL_SetRenderDrawColor(renderer, c.r, c.g, c.b, c.a);
        SDL_RenderClear(renderer);
    }
}

void SdlPainter::End()
{
    if (drawn.into) drawn.into->SetPicture(Read());
    SDL_Texture* finished = drawn.texture;
    drawn = outer.back();
    outer.pop_back();
    GoOn();
    if (finished) SDL_DestroyTexture(finished);
}

void SdlPainter::GoOn()
{
    view = drawn.view;
    SDL_SetRenderTarget(renderer, drawn.texture);
    SetClip({});
}

void SdlPainter::SetClip(std::optional<Rect> pixels)
{
    Rect whole{0, 0, view.target.x, view.target.y};
    clip = pixels ? pixels->Common(whole) : whole;
    if (!pixels) {
        SDL_RenderSetClipRect(renderer, nullptr);
        return;
    }
    int left = int(std::lround(clip.x)), top = int(std::lround(clip.y));
    SDL_Rect rect{left, top, int(std::lround(clip.Max().x)) - left, int(std::lround(clip.Max().y)) - top};
    SDL_RenderSetClipRect(renderer, &rect);
}

// ---- pictures

SdlPainter::Corners SdlPainter::Place(const Affine& world, const Rect& box) const
{
    Vec2 corner = view.ToPixel(world.Point({box.x, box.y + box.height, 0}).XY());
    Vec2 across = world.x.XY() * (box.width * view.scale), down = world.y.XY() * (-box.height * view.scale);
    return {corner, {across.x, -across.y}, {down.x, -down.y}};
}

Rect SdlPainter::Corners::Bounds() const
{
    return {corner.x + std::min(across.x, 0.0f) + std::min(down.x, 0.0f),
            corner.y + std::min(across.y, 0.0f) + std::min(down.y, 0.0f), std::abs(across.x) + std::abs(down.x),
            std::abs(across.y) + std::abs(down.y)};
}

void SdlPainter::Picture(const Texture* texture, const Rect& part, const Affine& world, const Rect& box,
                         const Color& color, Blend blend)
{
    Color ink = color.WithAlpha(color.a * alpha);
    if (!(ink.a > 0)) return;
    Corners at = Place(world, box);
    Rect covered = at.Bounds();
    if (!covered.Overlaps(clip)) return;

    if (std::abs(at.across.y) < 0.01f && std::abs(at.down.x) < 0.01f) {
        DrawUpright(texture, part, at, ink, blend);
    } else if (texture && software && std::max(covered.width, covered.height) < largest) {
        DrawTurned(*texture, part, at, ink, blend);
    } else {
        Vec2 c = at.corner, end = part.Max();
        Vertex vertices[] = {{c, part.Min(), ink},
                             {c + at.across, {end.x, part.y}, ink},
                             {c + at.across + at.down, end, ink},
                             {c + at.down, {part.x, end.y}, ink}};
        constexpr int indices[] = {0, 1, 2, 0, 2, 3};
        if (software) return DrawSoftly(texture, vertices, indices, covered.Common(clip), blend);
        DrawTriangles(texture, vertices, indices, blend);
    }
}

// Edges lie on whole pixels, so that what touches in the world touches on the screen.
void SdlPainter::DrawUpright(const Texture* texture, Rect part, const Corners& at, const Color& ink, Blend blend)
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
        Vec2 each{part.width / whole.width, part.height / whole.height};
        part = {part.x + (seen.x - x) * each.x, part.y + (seen.y - y) * each.y, seen.width * each.x,
                seen.height * each.y};
        x = seen.x;
        y = seen.y;
        right = seen.Max().x;
        bottom = seen.Max().y;
    }
    // Edges often lie in the middle of a pixel, and those that two boxes share differ by a hair. They must not round to
    // different pixels, or what is behind shows between the boxes.
    constexpr float half = 0.501f;
    int left = int(std::floor(x + half)), top = int(std::floor(y + half));
    int width = int(std::floor(right + half)) - left, height = int(std::floor(bottom + half)) - top;
    if (!texture) {
        // The thinnest line still shows.
        SDL_Rect box{left, top, std::max(width, 1), std::max(height, 1)};
        SDL_Color c = Bytes(multiplied ? Color{ink.r * ink.a, ink.g * ink.a, ink.b * ink.a, ink.a} : ink);
        SDL_SetRenderDrawColor(renderer, c.r, c.g, c.b, c.a);
        bool solid = c.a == 255 && blend == Blend::Normal;
        SDL_SetRenderDrawBlendMode(renderer, solid ? SDL_BLENDMODE_NONE : Mode(multiplied, blend));
        SDL_RenderFillRect(renderer, &box);
        return;
    }
    if (width <= 0 || height <= 0) return;
    if (software) {
        Stamps::Stamp stamp = stamps.Upright(*texture, part, width, height, ink, blend);
        if (!stamp.texture) return;
        SDL_Rect box{left, top, width, height};
        SDL_RenderCopy(renderer, stamp.texture, nullptr, &box);
        return;
    }
    Vec2 from{float(left), float(top)}, to{float(left + width), float(top + height)}, end = part.Max();
    Vertex vertices[] = {{from, part.Min(), ink},
                         {{to.x, from.y}, {end.x, part.y}, ink},
                         {to, end, ink},
                         {{from.x, to.y}, {part.x, end.y}, ink}};
    constexpr int indices[] = {0, 1, 2, 0, 2, 3};
    DrawTriangles(texture, vertices, indices, blend);
}

void SdlPainter::DrawTurned(const Texture& texture, const Rect& part, const Corners& at, const Color& ink, Blend blend)
{
    Vec2 min = at.Bounds().Min();
    // A pixel of room for soft edges. Quarters of a pixel are fine enough, and things that stand still keep their
    // stamp.
    int left = int(std::floor(min.x)) - 1, top = int(std::floor(min.y)) - 1;
    auto quarters = [](Vec2 v) { return Vec2{std::round(v.x * 4) / 4, std::round(v.y * 4) / 4}; };
    Vec2 corner = quarters(at.corner - Vec2{float(left), float(top)});
    Stamps::Stamp stamp = stamps.Turned(texture, part, quarters(at.across), quarters(at.down), corner, ink, blend);
    if (!stamp.texture) return;
    SDL_Rect box{left, top, stamp.width, stamp.height};
    SDL_RenderCopy(renderer, stamp.texture, nullptr, &box);
}

// ---- triangles

void SdlPainter::Mesh(const Texture* texture, std::span<const Vertex> vertices, std::span<const int> indices,
                      const Affine& world, Blend blend)
{
    if (!(alpha > 0) || vertices.empty()) return;
    if (software && DrawBoxes(texture, vertices, indices, world, blend)) return;
    std::vector<Vertex> placed(vertices.begin(), vertices.end());
    Vec2 min = view.ToPixel(world.Point(placed[0].place).XY()), max = min;
    for (Vertex& vertex : placed) {
        vertex.place = view.ToPixel(world.Point(vertex.place).XY());
        vertex.color.a *= alpha;
        min = {std::min(min.x, vertex.place.x), std::min(min.y, vertex.place.y)};
        max = {std::max(max.x, vertex.place.x), std::max(max.y, vertex.place.y)};
    }
    Rect covered = Rect::Between(min, max);
    if (!covered.Overlaps(clip)) return;
    if (software) {
        DrawSoftly(texture, placed, indices, covered.Common(clip), blend);
    } else {
        DrawTriangles(texture, placed, indices, blend);
    }
}

void SdlPainter::DrawSoftly(const Texture* texture, std::span<const Vertex> vertices, std::span<const int> indices,
                            const Rect& covered, Blend blend)
{
    int left = int(std::floor(covered.x)), top = int(std::floor(covered.y));
    int width = int(std::ceil(covered.Max().x)) - left, height = int(std::ceil(covered.Max().y)) - top;
    if (width <= 0 || height <= 0) return;
    Stamps::Stamp stamp = stamps.Mesh(texture, vertices, indices, {float(left), float(top)}, width, height, blend);
    SDL_Rect box{left, top, width, height};
    if (stamp.texture) SDL_RenderCopy(renderer, stamp.texture, nullptr, &box);
}

// Texts are meshes of upright boxes, which are far quicker copied than drawn as triangles.
bool SdlPainter::DrawBoxes(const Texture* texture, std::span<const Vertex> vertices, std::span<const int> indices,
                           const Affine& world, Blend blend)
{
    if (indices.size() % 6 != 0) return false;
    bool upright = std::abs(world.x.y) < 1e-6f && std::abs(world.y.x) < 1e-6f;
    for (size_t i = 0; i < indices.size(); i += 6) {
        auto shape = BoxShape::Of(vertices, &indices[i]);
        if (!shape || (shape->IsShaded() && (texture || !upright))) return false;
    }
    for (size_t i = 0; i < indices.size(); i += 6) {
        BoxShape shape = *BoxShape::Of(vertices, &indices[i]);
        if (!shape.IsShaded()) {
            Picture(texture, shape.part, world, shape.box, shape.top, blend);
            continue;
        }
        // A strip for each row of pixels that is seen.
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

void SdlPainter::DrawTriangles(const Texture* texture, std::span<const Vertex> vertices, std::span<const int> indices,
                               Blend blend)
{
    SDL_Texture* from = nullptr;
    if (texture) {
        // How many pixels of the picture come to lie on one of the screen.
        const Vertex &a = vertices[size_t(indices[0])], &b = vertices[size_t(indices[1])],
                     &c = vertices[size_t(indices[2])];
        float shown = std::abs((b.place.x - a.place.x) * (c.place.y - a.place.y) -
                               (b.place.y - a.place.y) * (c.place.x - a.place.x));
        float read = std::abs((b.picture.x - a.picture.x) * (c.picture.y - a.picture.y) -
                              (b.picture.y - a.picture.y) * (c.picture.x - a.picture.x));
        from = Whole(*texture, shown > 0 ? std::sqrt(read / shown) : 1);
        SDL_SetTextureBlendMode(from, Mode(multiplied, blend));
    } else {
        SDL_SetRenderDrawBlendMode(renderer, Mode(multiplied, blend));
    }
    static std::vector<SDL_Vertex> corners;
    corners.clear();
    Vec2 whole = texture ? Vec2{float(texture->Width()), float(texture->Height())} : Vec2{1, 1};
    for (const Vertex& vertex : vertices) {
        Color c = vertex.color;
        if (multiplied) c = {c.r * c.a, c.g * c.a, c.b * c.a, c.a};
        corners.push_back(
            {{vertex.place.x, vertex.place.y}, Bytes(c), {vertex.picture.x / whole.x, vertex.picture.y / whole.y}});
    }
    SDL_RenderGeometry(renderer, from, corners.data(), int(corners.size()), indices.data(), int(indices.size()));
}

SDL_Texture* SdlPainter::Whole(const Texture& texture, float pixelsEach)
{
    int level = pixelsEach >= 4 ? 2 : pixelsEach >= 2 ? 1 : 0;
    Levels& levels = textures[KeyOf(texture)];
    if (levels.revision != texture.Revision()) {
        Free(levels);
        levels = {};
        levels.revision = texture.Revision();
    }
    levels.used = frame;
    if (levels.additions < texture.Additions().size()) Complete(levels, texture);
    SDL_Texture*& made = levels.textures[level];
    if (made) return made;

    int width = std::max(1, texture.Width() >> level), height = std::max(1, texture.Height() >> level);
    made = SDL_CreateTexture(renderer, SDL_PIXELFORMAT_ABGR8888, SDL_TEXTUREACCESS_STATIC, width, height);
    SDL_SetTextureScaleMode(made, SDL_ScaleModeLinear);
    if (level == 0) {
        Upload(texture.Pixels(), made, 0, 0);
    } else {
        Upload(texture.Pixels().Scaled(width, height, engine::Picture::Filter::Average), made, 0, 0);
    }
    return made;
}

// Letters join their page one by one, and the card needs only the new ones.
void SdlPainter::Complete(Levels& levels, const Texture& texture) const
{
    auto& [whole, half, quarter] = levels.textures;
    for (SDL_Texture** outdated : {&half, &quarter}) {
        if (*outdated) SDL_DestroyTexture(std::exchange(*outdated, nullptr));
    }
    for (const Rect& piece : std::span(texture.Additions()).subspan(levels.additions)) {
        int x = int(piece.x), y = int(piece.y);
        if (whole) Upload(texture.Pixels().Cut(x, y, int(piece.width), int(piece.height)), whole, x, y);
    }
    levels.additions = texture.Additions().size();
}

void SdlPainter::Upload(const engine::Picture& picture, SDL_Texture* to, int x, int y) const
{
    constexpr int rows = 64;  // at a time, for a copy of the whole picture would be large
    for (int top = 0; top < picture.Height(); top += rows) {
        SDL_Rect place{x, y + top, picture.Width(), std::min(rows, picture.Height() - top)};
        std::span part = std::span(picture.Pixels()).subspan(size_t(top) * size_t(place.w), size_t(place.w * place.h));
        std::vector<Pixel> pixels(part.begin(), part.end());
        for (Pixel& p : pixels) {
            auto times = [&](uint8_t value) { return uint8_t((value * p.a + 127) / 255); };
            if (multiplied) p = {times(p.r), times(p.g), times(p.b), p.a};
        }
        SDL_UpdateTexture(to, &place, pixels.data(), place.w * 4);
    }
}

// ---- reading back

engine::Picture SdlPainter::Read() const
{
    int width = 0, height = 0;
    SDL_GetRendererOutputSize(renderer, &width, &height);
    engine::Picture picture(width, height);
    std::vector<Pixel> pixels(size_t(width) * size_t(height));
    SDL_RenderReadPixels(renderer, nullptr, SDL_PIXELFORMAT_ABGR8888, pixels.data(), width * 4);
    for (int y = 0; y < height; y++) {
        for (int x = 0; x < width; x++) {
            Pixel p = pixels[size_t(y) * size_t(width) + size_t(x)];
            // What was drawn over nothing has its colour multiplied by its opacity.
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
