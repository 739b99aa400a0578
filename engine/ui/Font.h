#pragma once
#include <string_view>

#include "engine/core/Math.h"

namespace engine {

class Texture;

// One letter's picture: white, to be tinted by whoever draws it.
struct Glyph {
    const Texture* texture = nullptr;  // none for a space
    Rect part;                         // in pixels, from the texture's upper left corner
    Rect box;                          // where it lies around the pen's place on the base line, y up
};

// One of the two fonts of the game. All measures are in units of the size that is asked for and do not depend on the
// screen, so a text breaks at the same places everywhere. A letter that the font lacks comes from the other one; what
// neither has is a box.
class Font {
public:
    static Font& Title();                       // headlines and buttons
    static Font& Body();                        // all else
    static Font& Named(std::string_view name);  // "title" or "body"

    // Once a frame: lets go of all letters when they have become many. Who keeps a Glyph looks whether the edition is
    // still the same, and gets a new one.
    static void Tidy();
    static uint32_t Edition();

    virtual ~Font() = default;

    virtual bool Shows(char32_t letter) const = 0;  // else it is drawn as a box

    // How far the pen moves on.
    virtual float Advance(char32_t letter, float size) = 0;
    float Width(std::u32string_view line, float size);

    // Above and below the base line, both positive, and from one base line to the next.
    virtual float Ascent(float size) const = 0;
    virtual float Descent(float size) const = 0;
    virtual float LineHeight(float size) const = 0;

    // The letter's shape, grown by `outline` on all sides: draw the grown ones of a whole text first, then the plain
    // ones over them. It is drawn for a screen with `detail` pixels to a unit; give Canvas::Detail().
    virtual Glyph Get(char32_t letter, float size, float outline, float detail) = 0;
};

}  // namespace engine
