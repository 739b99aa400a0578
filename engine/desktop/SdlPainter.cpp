#include "engine/desktop/SdlPainter.h"

#include <SDL.h>

#include "engine/assets/Texture.h"

namespace engine {
namespace {

constexpr int64_t framesKept = 300;  // how many frames the graphics card keeps a texture that is not drawn

// Blend modes for premultiplied colours. With plain colours, the colour of transparent pixels would show at the edges
// of scaled pictures.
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

// SDL's software renderer lacks these modes. That of SDL 3 accepts them all the same, and draws black boxes.
bool CanMultiply(SDL_Renderer* renderer)
{
    SDL_RendererInfo info{};
    SDL_GetRendererInfo(renderer, &info);
    return !(info.flags & SDL_RENDERER_SOFTWARE) && SDL_SetRenderDrawBlendMode(renderer, over) == 0;
}

uint8_t Byte(float value) { return uint8_t(Clamp01(value) * 255 + 0.5f); }

SDL_Color Bytes(const Color& c) { return {Byte(c.r), Byte(c.g), Byte(c.b), Byte(c.a)}; }

uint64_t KeyOf(const Texture& texture)
{
    Life life(&texture);
    return uint64_t(life.slot) << 32 | life.number;
}

}  // namespace

SdlPainter::SdlPainter(SDL_Renderer* renderer) : renderer(renderer), multiplied(CanMultiply(renderer)) {}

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
    hasMadeSize = false;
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
    SelectTarget();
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
    SelectTarget();
    if (finished) SDL_DestroyTexture(finished);
}

void SdlPainter::SelectTarget()
{
    view = drawn.view;
    SDL_SetRenderTarget(renderer, drawn.texture);
    SetClip({});
}

void SdlPainter::SetClip(std::optional<Rect> pixels)
{
    PixelPainter::SetClip(pixels);
    if (!pixels) {
        SDL_RenderSetClipRect(renderer, nullptr);
        return;
    }
    int left = int(std::lround(clip.x)), top = int(std::lround(clip.y));
    SDL_Rect rect{left, top, int(std::lround(clip.Max().x)) - left, int(std::lround(clip.Max().y)) - top};
    SDL_RenderSetClipRect(renderer, &rect);
}

void SdlPainter::DrawBox(const Texture* texture, const Rect& part, const Box& box, const Color& ink, Blend blend)
{
    if (!texture) {
        SDL_Rect rect{box.left, box.top, box.width, box.height};
        SDL_Color c = Bytes(multiplied ? Color{ink.r * ink.a, ink.g * ink.a, ink.b * ink.a, ink.a} : ink);
        SDL_SetRenderDrawColor(renderer, c.r, c.g, c.b, c.a);
        bool solid = c.a == 255 && blend == Blend::Normal;
        SDL_SetRenderDrawBlendMode(renderer, solid ? SDL_BLENDMODE_NONE : Mode(multiplied, blend));
        SDL_RenderFillRect(renderer, &rect);
        return;
    }
    // Textures are always drawn as two triangles, rotated or not.
    Vec2 corner{float(box.left), float(box.top)}, size{float(box.width), float(box.height)};
    DrawRotated(texture, part, {corner, {size.x, 0}, {0, size.y}}, ink, blend);
}

void SdlPainter::DrawTriangles(const Texture* texture, std::span<const Vertex> vertices, std::span<const int> indices,
                               const Rect&, Blend blend)
{
    SDL_Texture* from = nullptr;
    if (texture) {
        // The number of texture pixels per screen pixel, measured on the first triangle, decides which size of the
        // texture is used.
        const Vertex &a = vertices[size_t(indices[0])], &b = vertices[size_t(indices[1])],
                     &c = vertices[size_t(indices[2])];
        float shown = std::abs((b.place.x - a.place.x) * (c.place.y - a.place.y) -
                               (b.place.y - a.place.y) * (c.place.x - a.place.x));
        float read = std::abs((b.picture.x - a.picture.x) * (c.picture.y - a.picture.y) -
                              (b.picture.y - a.picture.y) * (c.picture.x - a.picture.x));
        from = CopyOf(*texture, shown > 0 ? std::sqrt(read / shown) : 1);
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

SDL_Texture* SdlPainter::CopyOf(const Texture& texture, float texelsPerPixel)
{
    int level = texelsPerPixel >= 4 ? 2 : texelsPerPixel >= 2 ? 1 : 0;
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
    // When the camera zooms, all pictures need another size at once. Each is drawn in an old size until its pixels are
    // decoded, and each frame makes only one new size.
    const auto other = std::ranges::find_if(levels.textures, [](SDL_Texture* one) { return one != nullptr; });
    if (other != std::end(levels.textures)) {
        if (!texture.DecodeAhead() || hasMadeSize) return *other;
        hasMadeSize = true;
    }

    int width = std::max(1, texture.Width() >> level), height = std::max(1, texture.Height() >> level);
    made = SDL_CreateTexture(renderer, SDL_PIXELFORMAT_ABGR8888, SDL_TEXTUREACCESS_STATIC, width, height);
    SDL_SetTextureScaleMode(made, SDL_ScaleModeLinear);
    if (level == 0) {
        Upload(texture.Pixels(), made, 0, 0);
    } else {
        Upload(texture.Pixels().Scaled(width, height), made, 0, 0);
    }
    return made;
}

// Sends the graphics card the pieces that were added to a texture. Letters are added to their page one by one, so
// sending the whole page each time would take long.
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
    constexpr int rows = 64;  // to send at a time, because a copy of the whole picture would be large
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
    std::vector<Pixel> pixels(size_t(width) * size_t(height));
    SDL_RenderReadPixels(renderer, nullptr, SDL_PIXELFORMAT_ABGR8888, pixels.data(), width * 4);
    return Straight(width, height, std::move(pixels));
}

}  // namespace engine
