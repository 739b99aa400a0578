#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Format.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Font.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/RichText.h"
#include "engine/ui/TextStyle.h"

namespace engine {

// A text, with tags for colours, sizes, pictures and links. A text that is too large for its rectangle shrinks; if it
// still does not fit, it is cut off with "…".
class Label : public Graphic, public Sized, public PointerHandler {
public:
    Label();
    void Created() override;
    void Draw(Painter& painter) override;
    Vec2 PreferredSize() const override;  // the size of the text before it shrinks; in one line unless `wrap`
    bool Takes(Pointer::Kind kind) const override;
    void OnPointer(const Pointer& pointer) override;

    const std::string& Text() const { return text; }
    void SetText(std::string text);
    // Shows the text with this id, and the values in place of {0}, {1} and so on. To show a number, use ToText.
    void SetText(int32_t id, const auto&... values) { SetText(Format(findText(id), values...)); }

    std::string FIELD(style) = "body";
    float FIELD(size) = 0;             // 0: the size of the style
    Vec2 FIELD(align) = {0.5f, 0.5f};  // 0 left or bottom, 1 right or top
    bool FIELD(wrap) = false;          // breaks lines at the edge of the rectangle
    bool allowsShortLastLine = false;  // for text that the player types: a short last line may stay short
    float FIELD(shrink) = 0.8f;        // the smallest scale to which the text may shrink
    float FIELD(lineGap) = 1.15f;      // distance between lines, as a factor of the font's own
    bool FIELD(fit) = false;  // a Layout makes the label as wide as its text, so that its neighbours stand close

    Event<const std::string&> linkClicked;

    // The letters and their positions. Callers may move letters; this lasts until the label places them anew, for
    // example because the text or the window's size has changed.
    struct Letter {
        const Texture* texture = nullptr;      // null for a space
        const Texture* edgeTexture = nullptr;  // null without an outline
        Vertex corners[4], edge[4];            // from the lower left clockwise
        bool picture = false;                  // a sprite, not a letter of a font
        float baseline = 0;
        size_t source = 0;  // index of the letter in the text, tags not counted
    };
    std::vector<Letter>& Letters();
    // How many letters are shown, for texts that appear one by one.
    int32_t shownLetters = INT32_MAX;

    // Sets the function that looks up a text by its id. Templates may give an id of eight digits instead of a text,
    // also behind an icon: "<sprite name=tip_icon> 22300003".
    static void SetTexts(std::function<std::string(int32_t id)> find);
    static std::string LookUp(std::string text);  // replaces such an id by its text

private:
    struct Line {
        size_t begin, end;
        float width, ascent, height;
    };
    // The text broken into lines.
    struct TextBlock {
        float scale, detail;  // scale of the shrunk text, 1 for full size; pixels per canvas unit
        std::vector<Line> lines;
        Vec2 size;
        bool fits;
    };

    const RichText& Parsed() const;
    float SizeOf(const RichText::Letter& letter, float scale) const;
    float Advance(const RichText::Letter& letter, float scale, float detail) const;
    float Detail() const;  // slow: ask once for all letters
    TextBlock Break(float scale, float detail, Vec2 room, bool wrapped) const;
    void CutShort(TextBlock& block, Vec2 room);
    void Build(float detail);
    void AddLetter(size_t index, Vec2 pen, const TextBlock& block);

    static inline std::function<std::string(int32_t id)> findText = [](int32_t id) { return std::to_string(id); };

    std::string FIELD(text);
    mutable RichText parsed;
    mutable bool isParsed = false;
    std::vector<Letter> letters;
    std::vector<std::pair<Rect, int>> links;
    // Everything that the places of the letters depend on. When it changes, they are worked out again.
    struct Basis {
        std::string text, style;
        float size = -1, detail = 0, lineGap = 0, shrink = 0;
        Vec2 room, pivot, align;
        Color color;
        bool wrap = false;
        uint32_t edition = 0;  // Font::Edition()
        bool operator==(const Basis&) const = default;
    } basis;
};

}  // namespace engine
