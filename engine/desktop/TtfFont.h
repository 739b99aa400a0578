#pragma once
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/assets/Picture.h"
#include "engine/ui/Font.h"

struct _TTF_Font;

namespace engine {

// A font file opened by SDL_ttf. Letters are drawn when they are first asked for, each at the size of the screen, and
// collected in textures.
class TtfFont : public Font {
public:
    // The file stands in the program's folder fonts/; until it is there, the system's font of that name serves.
    TtfFont(std::string_view file, const std::string& systemName, Font& (*other)());
    ~TtfFont() override;

    // The same for both fonts, so that a letter borrowed from the other one does not move its line. Half the way
    // between them lies the middle of a Chinese letter.
    float Ascent(float size) const override { return 0.98f * size; }
    float Descent(float size) const override { return 0.22f * size; }
    float LineHeight(float size) const override { return 1.2f * size; }

    float Advance(char32_t letter, float size) override;
    Glyph Get(char32_t letter, float size, float outline, float detail) override;
    bool Shows(char32_t letter) const override { return DrawnBy(letter).Has(letter); }

    bool DropLetters();  // if there are many

private:
    struct Drawn {
        Picture picture;
        float left = 0, top = 0;  // of its upper left corner, from the pen on the base line, y up
    };
    struct Place {
        const Texture* texture = nullptr;
        Rect part;
        float left = 0, top = 0;
    };

    bool Has(char32_t letter) const;
    const TtfFont& DrawnBy(char32_t letter) const;
    Drawn Draw(char32_t letter, int pixels, int outline) const;
    static Drawn Reduced(const Drawn& large, int times);
    static void FillOutline(Drawn& outline, const Drawn& letter);
    Place Pack(const Drawn& drawn);

    Font& (*other)();
    _TTF_Font* measures = nullptr;  // opened large, so that its whole pixels measure finely
    _TTF_Font* letters = nullptr;   // set to the size that is wanted
    std::unordered_map<char32_t, float> advances;
    std::unordered_map<uint64_t, Place> places;

    std::vector<std::unique_ptr<Texture>> pages;
    int x = 0, y = 0, rowHeight = 0;  // where the last page goes on
};

}  // namespace engine
