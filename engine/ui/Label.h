#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "engine/ui/Font.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/RichText.h"
#include "engine/ui/TextStyle.h"

namespace engine {

// A text, with tags for colours, sizes, pictures and links. Too long for its rectangle it shrinks, and what still does
// not fit ends in "…".
class Label : public Graphic, public Sized, public PointerHandler {
public:
    Label();
    void Bind(Binder& binder) override;
    void Created() override;
    void Draw(Painter& painter) override;
    Vec2 PreferredSize() const override;  // exact, in one line unless it wraps
    bool Takes(Pointer::Kind kind) const override;
    void OnPointer(const Pointer& pointer) override;

    const std::string& Text() const { return text; }
    void SetText(std::string text);

    std::string style = "body";
    float size = 0;          // 0: the style's
    Vec2 align{0.5f, 0.5f};  // 0 left or bottom, 1 right or top
    bool wrap = false;       // goes on in the next line where the rectangle ends
    bool isTyped = false;    // each letter stays in its line, though the last one be alone there
    float shrink = 0.8f;     // to which part of its size it may shrink
    float lineGap = 1.15f;   // from line to line, in parts of the font's own
    bool fit = false;        // in a layout it is as wide as its words, so that it stands beside its neighbours

    Event<const std::string&> linkClicked;

    // The letters as they stand. They may be moved until something about the text changes.
    struct Letter {
        const Texture* texture = nullptr;      // none for a space
        const Texture* edgeTexture = nullptr;  // none without an outline
        Vertex corners[4], edge[4];            // from the lower left clockwise
        bool picture = false;                  // a sprite, not a letter of a font
        float baseline = 0;
        size_t source = 0;  // its place in the text, tags not counted
    };
    std::vector<Letter>& Letters();
    // How many letters are shown, for texts that appear one by one.
    int32_t shown = INT32_MAX;

    // Where templates give a number instead of words, this finds the words.
    static void SetTexts(std::function<std::string(int32_t id)> find);

private:
    struct Line {
        size_t begin, end;
        float width, ascent, height;
    };
    struct Place {
        float scale, detail;  // pixels a unit
        std::vector<Line> lines;
        Vec2 size;
        bool fits;
    };

    const RichText& Parsed() const;
    float SizeOf(const RichText::Letter& letter, float scale) const;
    float Advance(const RichText::Letter& letter, float scale, float detail) const;
    float Detail() const;  // takes long enough to ask once for all letters
    Place Break(float scale, float detail, Vec2 room, bool wrapped) const;
    void CutShort(Place& place, Vec2 room);
    void Build(float detail);
    void AddLetter(size_t index, Vec2 pen, const Place& place);

    std::string text;
    mutable RichText parsed;
    mutable bool isParsed = false;
    std::vector<Letter> letters;
    std::vector<std::pair<Rect, int>> links;
    // Everything that the letters depend on.
    struct Basis {
        std::string text, style;
        float size = -1, detail = 0, lineGap = 0, shrink = 0;
        Vec2 room, pivot, align;
        Color color;
        bool wrap = false;
        uint32_t edition = 0;  // of the fonts
        bool operator==(const Basis&) const = default;
    } basis;
};

}  // namespace engine
