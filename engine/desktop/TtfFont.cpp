#include "engine/desktop/TtfFont.h"

#include <ft2build.h>
#include FT_FREETYPE_H

#include "engine/assets/Files.h"
#include "engine/assets/Texture.h"
#include "engine/core/Log.h"

namespace engine {
namespace {

constexpr int pageSize = 512;
constexpr float missingAdvance = 0.6f;  // of the box for a letter that no font has, in a font of size 1

// A font collection has a face for each region, and they draw the same letters differently. The one for simplified
// Chinese is opened.
FT_Face Open(const std::string& path)
{
    static FT_Library library = nullptr;
    if (!library) FT_Init_FreeType(&library);
    FT_Face face = nullptr;
    for (int i = 0; FT_New_Face(library, path.c_str(), i, &face) == 0; i++) {
        if (i + 1 == face->num_faces || std::string_view(face->family_name).ends_with(" SC")) return face;
        FT_Done_Face(face);
    }
    Log::Error("The font " + path + " cannot be read");
    return nullptr;
}

}  // namespace

TtfFont::TtfFont(std::string_view file, std::vector<Font& (*)()> others)
    : others(std::move(others)), face(Open(Files::Packaged("fonts/" + std::string(file))))
{
}

TtfFont::~TtfFont() { FT_Done_Face(face); }

bool TtfFont::Has(char32_t letter) const { return face && FT_Get_Char_Index(face, letter) != 0; }

const TtfFont& TtfFont::DrawnBy(char32_t letter) const
{
    if (Has(letter)) return *this;
    for (Font& (*other)() : others) {
        auto& font = static_cast<const TtfFont&>(other());
        if (font.Has(letter)) return font;
    }
    return *this;
}

float TtfFont::Advance(char32_t letter, float size)
{
    auto [found, isNew] = advances.try_emplace(letter, missingAdvance);
    if (isNew) {
        const TtfFont& by = DrawnBy(letter);
        if (by.Has(letter) && FT_Load_Char(by.face, letter, FT_LOAD_NO_SCALE) == 0) {
            found->second = float(by.face->glyph->advance.x) / float(by.face->units_per_EM);
        }
    }
    return found->second * size;
}

// ---- pictures

TtfFont::Drawn TtfFont::Draw(char32_t letter, int pixels) const
{
    if (!Has(letter)) {  // no font has the letter, so a box is drawn
        int width = std::max(2, pixels / 2), height = std::max(2, pixels * 3 / 4), line = std::max(1, pixels / 16);
        Drawn box{width, height, float(line), float(height), std::vector<uint8_t>(size_t(width * height), 255)};
        for (int y = line; y < height - line; y++) {
            std::fill_n(box.opacity.begin() + y * width + line, width - 2 * line, 0);
        }
        return box;
    }
    FT_Set_Pixel_Sizes(face, 0, FT_UInt(pixels));
    if (FT_Load_Char(face, letter, FT_LOAD_RENDER | FT_LOAD_TARGET_LIGHT) != 0) return {};
    const FT_Bitmap& bitmap = face->glyph->bitmap;
    Drawn drawn{int(bitmap.width), int(bitmap.rows), float(face->glyph->bitmap_left), float(face->glyph->bitmap_top)};
    for (int y = 0; y < drawn.height; y++) {
        const uint8_t* row = bitmap.buffer + y * bitmap.pitch;
        drawn.opacity.insert(drawn.opacity.end(), row, row + drawn.width);
    }
    return drawn;
}

// Makes a letter thicker by `radius` pixels on all sides: each of its pixels becomes a disc. FreeType also has
// outlines, but they take several times as long.
TtfFont::Drawn TtfFont::Thickened(const Drawn& letter, int radius)
{
    if (letter.width == 0) return {};
    const int width = letter.width + 2 * radius, height = letter.height + 2 * radius;
    Drawn thick{width, height, letter.left - float(radius), letter.top + float(radius)};
    thick.opacity.resize(size_t(width * height));
    auto add = [width](uint8_t* to, const uint8_t* from) {
        for (int x = 0; x < width; x++) to[x] = std::max(to[x], from[x]);
    };
    std::vector<uint8_t> row(size_t(width + 2 * radius)), wide;
    for (int y = 0; y < letter.height; y++) {
        std::copy_n(letter.opacity.begin() + y * letter.width, letter.width, row.begin() + 2 * radius);
        wide.assign(row.begin() + radius, row.end() - radius);
        // A disc becomes wider from its upper and lower ends to its middle, and so does this row of the letter.
        for (int away = radius, step = 1; away >= 0; away--) {
            for (const auto reach = std::lround(std::sqrt(radius * radius - away * away)); step <= reach; step++) {
                add(wide.data(), row.data() + radius - step);
                add(wide.data(), row.data() + radius + step);
            }
            add(thick.opacity.data() + (y + radius - away) * width, wide.data());
            add(thick.opacity.data() + (y + radius + away) * width, wide.data());
        }
    }
    return thick;
}

// Halves the size of a letter, once or several times. Its edges stay where they were.
TtfFont::Drawn TtfFont::Reduced(const Drawn& large, int halvings)
{
    if (large.width == 0) return {};
    const int times = 1 << halvings;
    const int left = int(std::floor(large.left / float(times))), top = int(std::ceil(large.top / float(times)));
    // The large letter may begin within a small pixel, behind this many empty columns and rows.
    const int marginLeft = int(large.left) - times * left, marginTop = times * top - int(large.top);
    Drawn small{(marginLeft + large.width + times - 1) / times, (marginTop + large.height + times - 1) / times,
                float(left), float(top)};
    std::vector<int> sums(size_t(small.width * small.height));
    for (int y = 0; y < large.height; y++) {
        int* to = sums.data() + ((y + marginTop) >> halvings) * small.width;
        const uint8_t* from = large.opacity.data() + y * large.width;
        for (int x = 0; x < large.width; x++) to[(x + marginLeft) >> halvings] += from[x];
    }
    for (int sum : sums) small.opacity.push_back(uint8_t(sum / (times * times)));
    return small;
}

// Puts the picture of a letter into a texture. Pages are filled row by row, each row as high as its highest letter. A
// letter that is too large for a page gets a texture of its own.
TtfFont::Place TtfFont::Pack(const Drawn& drawn)
{
    const int width = drawn.width, height = drawn.height;
    if (width == 0) return {};
    Picture picture(width, height);
    for (int i = 0; i < width * height; i++) {
        picture.Set(i % width, i / width, {255, 255, 255, drawn.opacity[size_t(i)]});
    }
    if (width + 1 > pageSize || height + 1 > pageSize) {
        // This texture goes to the front, because the last page is still being filled.
        pages.insert(pages.begin(), std::make_unique<Texture>("letter", picture));
        return {pages.front().get(), {0, 0, float(width), float(height)}, drawn.left, drawn.top};
    }
    if (x + width + 1 > pageSize) {
        x = 0;
        y += rowHeight;
        rowHeight = 0;
    }
    const bool isFirst = y == 0 && rowHeight == 0;
    if (isFirst || y + height + 1 > pageSize) {
        pages.push_back(std::make_unique<Texture>("letters", Picture(pageSize, pageSize, {255, 255, 255, 0})));
        x = y = rowHeight = 0;
    }
    pages.back()->Add(picture, x, y);
    Place place{pages.back().get(), {float(x), float(y), float(width), float(height)}, drawn.left, drawn.top};
    x += width + 1;
    rowHeight = std::max(rowHeight, height + 1);
    return place;
}

bool TtfFont::DropLetters()
{
    constexpr size_t many = 12;  // pages of one megabyte each
    if (pages.size() <= many) return false;
    places.clear();
    pages.clear();
    x = y = rowHeight = 0;
    return true;
}

Glyph TtfFont::Get(char32_t letter, float size, float outline, float detail)
{
    int pixels = std::clamp(int(std::lround(size * detail)), 1, 400);
    // Thicker letters are drawn larger and then reduced, so that `outline` can be a fraction of a pixel. Whole pixels
    // are too coarse: one more fills the gaps of dense letters, one less leaves other letters thin.
    const int halvings = pixels <= 32 ? 2 : 1, parts = 1 << halvings;
    int grown = outline > 0 ? std::clamp(int(std::lround(outline * detail * float(parts))), 1, 40 * parts) : 0;
    auto [found, isNew] = places.try_emplace(uint64_t(letter) << 32 | uint64_t(pixels) << 8 | uint64_t(grown));
    if (isNew) {
        const TtfFont& by = DrawnBy(letter);
        found->second = Pack(grown > 0 ? Reduced(Thickened(by.Draw(letter, parts * pixels), grown), halvings)
                                       : by.Draw(letter, pixels));
    }
    const Place& place = found->second;
    if (!place.texture) return {};
    Vec2 shown = place.part.Size() / detail;
    return {place.texture, place.part, {place.left / detail, place.top / detail - shown.y, shown.x, shown.y}};
}

}  // namespace engine
