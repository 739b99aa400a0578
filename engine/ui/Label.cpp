#include "engine/ui/Label.h"

#include "engine/assets/Sprite.h"
#include "engine/core/Format.h"
#include "engine/core/Text.h"
#include "engine/scene/Camera.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Canvas.h"

namespace engine {

FIELDS(Label, Graphic, text, style, size, align, wrap, shrink, lineGap, fit)

namespace {

std::function<std::string(int32_t)> findText;

// Letters that must not begin a line, and letters that must not end one.
constexpr std::u32string_view notFirst = U"，。、！？：；”’）》】…,.!?:;)%", notLast = U"“‘（《【(";

// Chinese letters and all that follow them in Unicode. Lines may break before and after them, and bold styles thicken
// them less.
bool IsChinese(char32_t letter) { return letter >= 0x2E80; }

// Whether a line may end between two letters: after a space, and beside a Chinese letter.
bool MayBreak(char32_t letter, char32_t next)
{
    if (letter == ' ') return true;
    if (notFirst.find(next) != notFirst.npos || notLast.find(letter) != notLast.npos) return false;
    return IsChinese(letter) || IsChinese(next);
}

// Whether a paragraph ends in a line of one to three letters.
bool HasShortLastLine(const auto& lines, const std::vector<RichText::Letter>& all, float letter)
{
    for (size_t i = 1; i < lines.size(); i++) {
        bool isLast = lines[i].end == all.size() || all[lines[i].end].code == '\n';
        if (isLast && lines[i - 1].end == lines[i].begin && lines[i].width < 3.2f * letter) return true;
    }
    return false;
}

// Whether a line ends in the middle of a word.
bool SplitsWord(const auto& lines, const std::vector<RichText::Letter>& all)
{
    for (size_t i = 1; i < lines.size(); i++) {
        size_t next = lines[i].begin;
        if (next < all.size() && lines[i - 1].end == next && !MayBreak(all[next - 1].code, all[next].code)) return true;
    }
    return false;
}

void Box(Vertex (&corners)[4], Vec2 pen, const Glyph& glyph, const Color& color)
{
    Rect box = glyph.box, part = glyph.part;
    Vec2 min = pen + box.Min(), max = pen + box.Max();
    corners[0] = {min, {part.x, part.y + part.height}, color};
    corners[1] = {{min.x, max.y}, {part.x, part.y}, color};
    corners[2] = {max, {part.x + part.width, part.y}, color};
    corners[3] = {{max.x, min.y}, {part.x + part.width, part.y + part.height}, color};
}

}  // namespace

void Label::SetTexts(std::function<std::string(int32_t id)> find) { findText = std::move(find); }

Label::Label()
{
    catches = false;
    color = TextStyle::Named("body").color;
}

void Label::Created()
{
    // A colour that the template sets overrides that of the style.
    if (color == TextStyle::Named("body").color) color = TextStyle::Named(style).color;
    auto id = text.size() == 8 ? text::ToInt(text) : std::nullopt;
    if (id && findText) SetText(findText(*id));
}

void Label::SetText(std::string to)
{
    shownLetters =
        INT32_MAX;  // the old text may still have been appearing letter by letter; the new one is shown whole
    if (to == text) return;
    text = std::move(to);
    isParsed = false;
}

const RichText& Label::Parsed() const
{
    if (!isParsed) parsed = RichText::Read(text);
    isParsed = true;
    return parsed;
}

// ---- lines

float Label::SizeOf(const RichText::Letter& letter, float scale) const
{
    return scale * (letter.size > 0 ? letter.size : size > 0 ? size : TextStyle::Named(style).size);
}

float Label::Detail() const
{
    const Canvas* canvas = Canvas::Of(*node);
    return canvas ? canvas->Detail() : 1;
}

float Label::Advance(const RichText::Letter& letter, float scale, float detail) const
{
    float tall = SizeOf(letter, scale);
    if (letter.name < 0) {
        float advance = Font::Named(TextStyle::Named(style).font).Advance(letter.code, tall);
        if (IsChinese(letter.code)) return advance;
        // Letters are drawn on whole pixels, so their widths are rounded as well. Otherwise the gaps between them would
        // differ, which tears words apart on screens with large pixels.
        return (letter.code == ' ' ? std::ceil(advance * detail) : std::round(advance * detail)) / detail;
    }
    Vec2 picture = Sprites::Get(parsed.names[size_t(letter.name)])->region.Size();
    return picture.y > 0 ? tall * 1.2f * picture.x / picture.y : tall;
}

Label::Place Label::Break(float scale, float detail, Vec2 room, bool wrapped) const
{
    const auto& all = Parsed().letters;
    const Font& font = Font::Named(TextStyle::Named(style).font);
    Place place{scale, detail, {}, {}, true};
    float plain = SizeOf({}, scale);
    Line line{0, 0, 0, font.Ascent(plain), font.LineHeight(plain)};
    auto end = [&](size_t at, float width, size_t next) {
        // A space at the end of a broken line may reach beyond the rectangle.
        if (wrapped && at > line.begin && all[at - 1].code == ' ') width -= Advance(all[at - 1], scale, detail);
        line.end = at;
        line.width = width;
        place.lines.push_back(line);
        place.size = {std::max(place.size.x, width), place.size.y + line.height * lineGap};
        line = {next, next, 0, font.Ascent(plain), font.LineHeight(plain)};
    };

    float width = 0, widthAtBreak = 0;
    size_t lastBreak = 0;
    for (size_t i = 0; i < all.size(); i++) {
        if (all[i].code == '\n') {
            end(i, width, i + 1);
            width = 0;
            continue;
        }
        float advance = Advance(all[i], scale, detail);
        if (wrapped && width + advance > room.x && i > line.begin && all[i].code != ' ') {
            if (lastBreak > line.begin) {
                size_t next = lastBreak;
                float carried = width - widthAtBreak;
                end(next, widthAtBreak, next);
                width = carried;
            } else {
                end(i, width, i);
                width = 0;
            }
        }
        width += advance;
        float tall = SizeOf(all[i], scale);
        line.ascent = std::max(line.ascent, font.Ascent(tall));
        line.height = std::max(line.height, font.LineHeight(tall));
        if (i + 1 < all.size() && MayBreak(all[i].code, all[i + 1].code)) {
            lastBreak = i + 1;
            widthAtBreak = width;
        }
    }
    end(all.size(), width, all.size());
    place.size.y -= place.lines.back().height * (lineGap - 1);  // no gap below the last line
    place.fits = place.size.x <= room.x + 0.5f && place.size.y <= room.y + 0.5f;
    return place;
}

Vec2 Label::PreferredSize() const
{
    Vec2 room{wrap ? node->area->Size().x : 1e9f, 1e9f};
    return Break(1, Detail(), room, wrap).size;
}

// Leaves out the lines that do not fit into the rectangle, and ends the last remaining one in "…".
void Label::CutShort(Place& place, Vec2 room)
{
    float height = 0;
    size_t fitting = 0;
    for (const Line& line : place.lines) {
        height += line.height * (fitting > 0 ? lineGap : 1);
        if (fitting > 0 && height > room.y + 0.5f) break;
        fitting++;
    }
    bool cut = fitting < place.lines.size();
    place.lines.resize(fitting);
    Line& last = place.lines.back();
    if (!cut && last.width <= room.x + 0.5f) return;
    // The dots follow the last word. The width of a broken line does not include the space at its end.
    if (cut && last.end > last.begin && parsed.letters[last.end - 1].code == ' ') last.end--;

    RichText::Letter dots{U'…', {}, 0, -1, -1};
    float dotsWidth = Advance(dots, place.scale, place.detail);
    while (last.end > last.begin && last.width + dotsWidth > room.x) {
        last.width -= Advance(parsed.letters[--last.end], place.scale, place.detail);
    }
    if (last.end > last.begin) dots.color = parsed.letters[last.end - 1].color;
    parsed.letters.resize(last.end);
    parsed.letters.push_back(dots);
    last.end++;
    last.width += dotsWidth;
    isParsed = false;  // `parsed` was cut, and has to be read again from the whole text
}

// ---- letters

void Label::Build(float detail)
{
    Vec2 room = node->area->Size();
    Place place = Break(1, detail, room, wrap);
    for (float scale = 0.95f; !place.fits && scale >= shrink - 0.01f; scale -= 0.05f) {
        place = Break(scale, detail, room, wrap);
    }
    if (!place.fits) CutShort(place, room);

    // When the last line has only a few letters, the text is broken into narrower lines, which leaves more for the last
    // one. The number of lines stays the same.
    const float letter = SizeOf({}, place.scale);
    while (wrap && !allowsShortLastLine && place.fits && room.x > 0 &&
           HasShortLastLine(place.lines, parsed.letters, letter)) {
        room.x -= letter;
        Place narrower = Break(place.scale, detail, room, true);
        if (narrower.lines.size() > place.lines.size()) break;
        if (narrower.fits && !SplitsWord(narrower.lines, parsed.letters)) place = std::move(narrower);
    }

    float height = 0;
    for (const Line& line : place.lines) height += line.height * lineGap;
    height -= place.lines.back().height * (lineGap - 1);

    Rect box = node->area->Local();
    letters.clear();
    links.clear();
    float top = box.y + box.height - (box.height - height) * (1 - align.y);
    for (const Line& line : place.lines) {
        Vec2 pen{box.x + (box.width - line.width) * align.x, top - line.ascent};
        for (size_t i = line.begin; i < line.end; i++) {
            AddLetter(i, pen, place);
            float advance = Advance(parsed.letters[i], place.scale, detail);
            if (int link = parsed.letters[i].link; link >= 0) {
                links.push_back({{pen.x, top - line.height, advance, line.height}, link});
            }
            pen.x += advance;
        }
        top -= line.height * lineGap;
    }
}

void Label::AddLetter(size_t index, Vec2 pen, const Place& place)
{
    const RichText::Letter& from = parsed.letters[index];
    const TextStyle& look = TextStyle::Named(style);
    float tall = SizeOf(from, place.scale);
    Letter letter;
    letter.baseline = pen.y;
    letter.source = index;
    if (from.name >= 0) {
        auto sprite = Sprites::Get(parsed.names[size_t(from.name)]);
        letter.picture = true;
        letter.texture = sprite->texture.get();
        Glyph glyph{
            letter.texture, sprite->region, {0, -tall * 0.2f, Advance(from, place.scale, place.detail), tall * 1.2f}};
        Box(letter.corners, pen, glyph, {1, 1, 1, color.a});
    } else {
        Font& font = Font::Named(look.font);
        Color ink = from.color ? from.color->WithAlpha(from.color->a * color.a) : color;
        float thicken = IsChinese(from.code) ? look.thicken / 2 : look.thicken;
        Glyph face = font.Get(from.code, tall, thicken, place.detail);
        letter.texture = face.texture;
        Box(letter.corners, pen, face, ink);
        if (look.outlineWidth > 0 && face.texture) {
            Glyph edge = font.Get(from.code, tall, thicken + look.outlineWidth, place.detail);
            letter.edgeTexture = edge.texture;
            Box(letter.edge, pen, edge, look.outline.WithAlpha(look.outline.a * ink.a));
        }
    }
    letters.push_back(letter);
}

std::vector<Label::Letter>& Label::Letters()
{
    Basis now{text,  style, size, Detail(),       lineGap, shrink, node->area->Size(), node->area->Pivot(),
              align, color, wrap, Font::Edition()};
    if (now == basis) return letters;
    Parsed();
    Build(now.detail);
    basis = std::move(now);
    return letters;
}

void Label::Draw(Painter& painter)
{
    const TextStyle& look = TextStyle::Named(style);
    Letters();
    size_t count = std::min(letters.size(), size_t(std::max(shownLetters, 0)));

    // All outlines are drawn before all letters. Otherwise the outline of each letter would cover a part of the letter
    // before it.
    std::vector<Vertex> vertices;
    std::vector<int> indices;
    auto draw = [&](const Texture* Letter::*texture, Vertex(Letter::*corners)[4], Vec2 shift) {
        for (size_t i = 0; i < count;) {
            const Texture* of = letters[i].*texture;
            bool picture = letters[i].picture;
            vertices.clear();
            indices.clear();
            do {
                int first = int(vertices.size());
                for (Vertex corner : letters[i].*corners) {
                    corner.place += shift;
                    if (!picture) corner.color = InLooks(corner.color, Ink::Alone);
                    vertices.push_back(corner);
                }
                indices.insert(indices.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
                i++;
            } while (!picture && i < count && letters[i].*texture == of && !letters[i].picture);
            if (!of) continue;
            if (picture) {
                Paint(painter, of, Rect::Between(vertices[1].picture, vertices[3].picture), vertices, indices);
            } else {
                painter.Mesh(of, vertices, indices, node->World());  // the letters are white: the vertices colour them
            }
        }
    };
    if (look.shadow > 0) draw(&Letter::edgeTexture, &Letter::edge, {0, -look.shadow});
    if (look.outlineWidth > 0) draw(&Letter::edgeTexture, &Letter::edge, {});
    draw(&Letter::texture, &Letter::corners, {});
}

// ---- links

bool Label::Takes(Pointer::Kind kind) const { return kind == Pointer::Kind::Click && !linkClicked.Empty(); }

void Label::OnPointer(const Pointer& pointer)
{
    Vec2 at = node->ToLocal(pointer.camera->ScreenToWorld(pointer.place)).XY();
    Letters();  // the text may have changed since it was drawn
    for (const auto& [box, link] : links) {
        if (!box.Contains(at)) continue;
        std::string name = parsed.names[size_t(link)];
        return linkClicked.Raise(name);
    }
}

}  // namespace engine
