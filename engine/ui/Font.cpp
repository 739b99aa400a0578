#include "engine/ui/Font.h"

#include "engine/desktop/TtfFont.h"

namespace engine {

// Opened once for the whole process: fonts and their letters outlive a game.
Font& Font::Title()
{
    static TtfFont font("title.ttf", "LXGW WenKai:bold", &Body);
    return font;
}

Font& Font::Body()
{
    static TtfFont font("body.ttc", "Noto Sans CJK SC:bold", &Title);
    return font;
}

Font& Font::Named(std::string_view name) { return name == "title" ? Title() : Body(); }

float Font::Width(std::u32string_view line, float size)
{
    float width = 0;
    for (char32_t letter : line) width += Advance(letter, size);
    return width;
}

}  // namespace engine
