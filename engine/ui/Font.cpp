#include "engine/ui/Font.h"

#include "engine/desktop/TtfFont.h"

namespace engine {

namespace {

// Opened once for the whole process: fonts and their letters outlive a game.

// Has letters for players' names that the others lack, such as Arabic and Hebrew ones. Bold, like the body font.
Font& SpareFont()
{
    static TtfFont font("spare.ttf", {});
    return font;
}

TtfFont& TitleFont()
{
    static TtfFont font("title.ttf", {&Font::Body, &SpareFont});
    return font;
}

TtfFont& BodyFont()
{
    static TtfFont font("body.ttc", {&SpareFont, &Font::Title});
    return font;
}

uint32_t edition = 0;

}  // namespace

Font& Font::Title() { return TitleFont(); }
Font& Font::Body() { return BodyFont(); }

void Font::Tidy()
{
    for (TtfFont* font : {&TitleFont(), &BodyFont()}) {
        if (font->DropLetters()) edition++;
    }
}

uint32_t Font::Edition() { return edition; }

Font& Font::Named(std::string_view name) { return name == "title" ? Title() : Body(); }

float Font::Width(std::u32string_view line, float size)
{
    float width = 0;
    for (char32_t letter : line) width += Advance(letter, size);
    return width;
}

}  // namespace engine
