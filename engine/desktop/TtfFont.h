#pragma once
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/assets/Picture.h"
#include "engine/ui/Font.h"

struct FT_FaceRec_;

namespace engine {

// A font file opened by FreeType. Letters are drawn when they are first needed, in the size that they have on the
// screen, and are collected in textures.
class TtfFont : public Font {
public:
    // Opens a file from the program's folder fonts/. `others` return the fonts for letters that this one lacks.
    TtfFont(std::string_view file, std::vector<Font& (*)()> others);
    ~TtfFont() override;

    // The same for all fonts, so that a letter from the fallback font does not move its line. The middle of a Chinese
    // letter lies halfway between ascent and descent.
    float Ascent(float size) const override { return 0.98f * size; }
    float Descent(float size) const override { return 0.22f * size; }
    float LineHeight(float size) const override { return 1.2f * size; }

    float Advance(char32_t letter, float size) override;
    Glyph Get(char32_t letter, float size, float outline, float detail) override;
    bool Shows(char32_t letter) const override { return DrawnBy(letter).Has(letter); }

    bool DropLetters();  // clears the cache of drawn letters if it is too large, and then returns true

private:
    // The picture of a letter.
    struct Drawn {
        int width = 0, height = 0;
        float left = 0, top = 0;       // its upper left corner, relative to the pen's place on the baseline, y up
        std::vector<uint8_t> opacity;  // of each pixel, row by row from the top
    };
    // Where the picture of a letter stands in the textures.
    struct Place {
        const Texture* texture = nullptr;
        Rect part;
        float left = 0, top = 0;
    };

    bool Has(char32_t letter) const;
    const TtfFont& DrawnBy(char32_t letter) const;
    Drawn Draw(char32_t letter, int pixels) const;
    static Drawn Thickened(const Drawn& letter, int radius);
    static Drawn Reduced(const Drawn& large, int halvings);
    Place Pack(const Drawn& drawn);

    std::vector<Font& (*)()> others;
    FT_FaceRec_* face = nullptr;  // the opened file; null if it cannot be read
    std::unordered_map<char32_t, float> advances;
    std::unordered_map<uint64_t, Place> places;

    std::vector<std::unique_ptr<Texture>> pages;
    int x = 0, y = 0, rowHeight = 0;  // where the next letter goes on the last page
};

}  // namespace engine
