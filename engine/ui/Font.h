#pragma once
#include <string_view>

#include "engine/core/Math.h"

namespace engine {

class Texture;

// The picture of one letter. It is white, so that it can be drawn in any colour.
struct Glyph {
    const Texture* texture = nullptr;  // null for a space
    Rect part;                         // in pixels, from the texture's upper left corner
    Rect box;                          // where to draw the letter, relative to the pen on the baseline, y up
};

// One of the two fonts of the game. All measures have the unit of the given size and do not depend on the screen, so a
// Chinese text has the same line breaks on all screens. (A Label rounds the widths of other letters to whole pixels.) A
// letter that the font lacks is taken from the other font, or from a third one. A letter that no font has is drawn as a
// box.
class Font {
public:
    static Font& Title();                       // headlines and buttons
    static Font& Body();                        // all else
    static Font& Named(std::string_view name);  // "title" or "body"

    // Called once a frame. Clears the glyph cache when it is too large and raises Edition(); Glyphs from before are
    // then invalid.
    static void Tidy();
    static uint32_t Edition();

    virtual ~Font() = default;

    virtual bool Shows(char32_t letter) const = 0;  // false: the letter is drawn as a box

    // How far the pen moves on after the letter.
    virtual float Advance(char32_t letter, float size) = 0;
    float Width(std::u32string_view line, float size);

    // How far letters reach above and below the base line (both positive), and how far the next base line is away.
    virtual float Ascent(float size) const = 0;
    virtual float Descent(float size) const = 0;
    virtual float LineHeight(float size) const = 0;

    // The letter's picture, thicker by `outline` on all sides. For an outlined text, draw the thick letters of the
    // whole text first, then the plain ones over them. `detail` is the number of pixels per unit; pass
    // Canvas::Detail().
    virtual Glyph Get(char32_t letter, float size, float outline, float detail) = 0;
};

}  // namespace engine
