#include "tools/pack/Fonts.h"

#include <fontconfig/fontconfig.h>
#include <SDL_ttf.h>

#include <algorithm>

#include "tools/pack/Line.h"
#include "tools/pack/Paint.h"

namespace pack {
namespace {

// SDL_ttf returns the colours of emoji multiplied by their opacity. Left so, every glyph would get a dark rim.
engine::Picture FromSurface(SDL_Surface* surface, bool multiplied)
{
    if (!surface) return {};
    engine::Picture picture(surface->w, surface->h);
    for (int y = 0; y < surface->h; ++y) {
        auto* row = reinterpret_cast<const uint32_t*>(static_cast<uint8_t*>(surface->pixels) + y * surface->pitch);
        for (int x = 0; x < surface->w; ++x) {
            uint32_t opacity = row[x] >> 24, by = multiplied ? opacity : 255;
            if (opacity == 0) continue;
            auto part = [&](int shift) {
                return uint8_t(std::min(255u, ((row[x] >> shift & 255) * 255 + by / 2) / by));
            };
            picture.Set(x, y, {part(16), part(8), part(0), uint8_t(opacity)});
        }
    }
    SDL_FreeSurface(surface);
    return picture;
}

}  // namespace

FontFile FindFont(const std::string& family, const std::string& package)
{
    FcPattern* wanted = FcNameParse(reinterpret_cast<const FcChar8*>(family.c_str()));
    FcConfigSubstitute(nullptr, wanted, FcMatchPattern);
    FcDefaultSubstitute(wanted);
    FcResult result = FcResultNoMatch;
    FcPattern* found = FcFontMatch(nullptr, wanted, &result);
    FontFile file;
    FcChar8* path = nullptr;
    bool same = false;
    if (found && FcPatternGetString(found, FC_FILE, 0, &path) == FcResultMatch) {
        file.path = reinterpret_cast<const char*>(path);
        FcPatternGetInteger(found, FC_INDEX, 0, &file.index);
        // Fontconfig always returns some font, so check that it belongs to the wanted family.
        std::string name = family.substr(0, family.find(':'));
        FcChar8* one = nullptr;
        for (int i = 0; FcPatternGetString(found, FC_FAMILY, i, &one) == FcResultMatch; ++i) {
            same = same || name == reinterpret_cast<const char*>(one);
        }
    }
    FcPatternDestroy(wanted);
    if (found) FcPatternDestroy(found);
    FcFini();
    if (!same) throw Failure("the font " + family + " is missing: install the package " + package);
    return file;
}

Glyphs::Glyphs()
{
    std::string path = FindFont("Noto Color Emoji", "fonts-noto-color-emoji").path;
    // The only size at which this font has pictures.
    constexpr int size = 109;
    if (TTF_Init() == 0) font = TTF_OpenFont(path.c_str(), size);
    if (!font) throw Failure(path + ": cannot be opened (" + TTF_GetError() + ")");
}

Glyphs::~Glyphs()
{
    TTF_CloseFont(static_cast<TTF_Font*>(font));
    TTF_Quit();
}

const engine::Picture& Glyphs::Get(const std::string& glyph)
{
    std::lock_guard hold(lock);
    auto [place, isNew] = drawn.try_emplace(glyph);
    if (!isNew) return place->second;
    SDL_Surface* surface = TTF_RenderUTF8_Blended(static_cast<TTF_Font*>(font), glyph.c_str(), {255, 255, 255, 255});
    return place->second = CutToVisible(FromSurface(surface, true));
}

Label::Label(int size)
{
    FontFile file = FindFont("Noto Sans CJK SC:bold", "fonts-noto-cjk");
    if (TTF_Init() == 0) font = TTF_OpenFontIndex(file.path.c_str(), size, file.index);
    if (!font) throw Failure(file.path + ": cannot be opened (" + TTF_GetError() + ")");
}

Label::~Label()
{
    TTF_CloseFont(static_cast<TTF_Font*>(font));
    TTF_Quit();
}

engine::Picture Label::Draw(const std::string& text, engine::Pixel color) const
{
    SDL_Color ink{color.r, color.g, color.b, color.a};
    return FromSurface(TTF_RenderUTF8_Blended(static_cast<TTF_Font*>(font), text.c_str(), ink), false);
}

}  // namespace pack
