#include "engine/ui/Label.h"

#include "engine/assets/Sprite.h"
#include "engine/core/Text.h"
#include "engine/scene/Camera.h"
#include "engine/ui/Canvas.h"

namespace engine {

COMPONENT(Label)

namespace {

constexpr float tolerance = 0.5f;  // a text that exceeds its rectangle by so little still fits
// The height of a picture in a text and how far it reaches below the baseline, as parts of the letters' size.
constexpr float pictureHeight = 1.2f, pictureDepth = 0.2f;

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

// Whether a line ended for lack of room. A '\n' between two lines belongs to neither of them.
bool IsWrapped(const auto& line, const auto& next) { return line.end == next.begin; }

// Whether a paragraph ends in a line of one to three letters.
bool HasShortLastLine(const auto& lines, const std::vector<RichText::Letter>& all, float letterSize)
{
    for (size_t i = 1; i < lines.size(); i++) {
        bool isLast = lines[i].end == all.size() || all[lines[i].end].code == '\n';
        if (isLast && IsWrapped(lines[i - 1], lines[i]) && lines[i].width < 3.2f * letterSize) return true;
    }
    return false;
}

// Whether a line ends in the middle of a word.
bool SplitsWord(const auto& lines, const std::vector<RichText::Letter>& all)
{
    for (size_t i = 1; i < lines.size(); i++) {
        size_t next = lines[i].begin;
        if (next < all.size() && IsWrapped(lines[i - 1], lines[i]) && !MayBreak(all[next - 1].code, all[next].code)) {
            return true;
        }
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

std::string Label::LookUp(std::string text)
{
    // The id is the whole text, or all that follows an icon.
    const size_t from = std::min(text.find_first_not_of(' ', text.rfind('>') + 1), text.size());
    auto id = text.size() - from == 8 ? text::ToInt(text.substr(from)) : std::nullopt;
    return id ? text.substr(0, from) + findText(*id) : text;
}

Label::Label()
{
    catches = false;
    color = TextStyle::Named("body").color;
}

void Label::Created()
{
    // A colour that the template sets overrides that of the style.
    if (color == TextStyle::Named("body").color) color = TextStyle::Named(style).color;
    SetText(LookUp(text));
}

void Label::SetText(std::string to)
{
    shownLetters = INT32_MAX;  // the old text may still be appearing letter by letter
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
    return picture.y > 0 ? tall * pictureHeight * picture.x / picture.y : tall;
}

Label::TextBlock Label::Break(float scale, float detail, Vec2 room, bool wrapped) const
{
    const auto& all = Parsed().letters;
    const Font& font = Font::Named(TextStyle::Named(style).font);
    TextBlock block{scale, detail, {}, {}, true};
    const float ownSize = SizeOf({}, scale);  // of letters without a tag for their size
    Line line{0, 0, 0, font.Ascent(ownSize), font.LineHeight(ownSize)};
    auto endLine = [&](size_t at, float width, size_t next) {
        // A space at the end of a broken line may reach beyond the rectangle.
        if (wrapped && at > line.begin && all[at - 1].code == ' ') width -= Advance(all[at - 1], scale, detail);
        line.end = at;
        line.width = width;
        block.lines.push_back(line);
        block.size = {std::max(block.size.x, width), block.size.y + line.height * lineGap};
        line = {next, next, 0, font.Ascent(ownSize), font.LineHeight(ownSize)};
    };

    float width = 0, widthAtBreak = 0;
    size_t lastBreak = 0;
    for (size_t i = 0; i < all.size(); i++) {
        if (all[i].code == '\n') {
            endLine(i, width, i + 1);
            width = 0;
            continue;
        }
        float advance = Advance(all[i], scale, detail);
        if (wrapped && width + advance > room.x && i > line.begin && all[i].code != ' ') {
            if (lastBreak > line.begin) {
                size_t next = lastBreak;
                float carried = width - widthAtBreak;
                endLine(next, widthAtBreak, next);
                width = carried;
            } else {
                endLine(i, width, i);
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
    endLine(all.size(), width, all.size());
    block.size.y -= block.lines.back().height * (lineGap - 1);  // no gap below the last line
    block.fits = block.size.x <= room.x + tolerance && block.size.y <= room.y + tolerance;
    return block;
}

Vec2 Label::PreferredSize() const
{
    Vec2 room{wrap ? node->area->Size().x : 1e9f, 1e9f};
    return Break(1, Detail(), room, wrap).size;
}

// Leaves out the lines that do not fit into the rectangle, and ends the last remaining one in "…".
void Label::CutShort(TextBlock& block, Vec2 room)
{
    float height = 0;
    size_t fitting = 0;
    for (const Line& line : block.lines) {
        height += line.height * (fitting > 0 ? lineGap : 1);
        if (fitting > 0 && height > room.y + tolerance) break;
        fitting++;
    }
    bool cut = fitting < block.lines.size();
    block.lines.resize(fitting);
    Line& last = block.lines.back();
    if (!cut && last.width <= room.x + tolerance) return;
    // The dots follow the last word. The width of a broken line does not include the space at its end.
    if (cut && last.end > last.begin && parsed.letters[last.end - 1].code == ' ') last.end--;

    RichText::Letter dots{U'…', {}, 0, -1, -1};
    float dotsWidth = Advance(dots, block.scale, block.detail);
    while (last.end > last.begin && last.width + dotsWidth > room.x) {
        last.width -= Advance(parsed.letters[--last.end], block.scale, block.detail);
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
    TextBlock block = Break(1, detail, room, wrap);
    for (float scale = 0.95f; !block.fits && scale >= shrink - 0.01f; scale -= 0.05f) {
        block = Break(scale, detail, room, wrap);
    }
    if (!block.fits) CutShort(block, room);

    // When the last line has only a few letters, the text is broken into narrower lines, which leaves more for the last
    // one. The number of lines stays the same.
    const float letterSize = SizeOf({}, block.scale);
    while (wrap && !allowsShortLastLine && block.fits && room.x > 0 &&
           HasShortLastLine(block.lines, parsed.letters, letterSize)) {
        room.x -= letterSize;
        TextBlock narrower = Break(block.scale, detail, room, true);
        if (narrower.lines.size() > block.lines.size()) break;
        if (narrower.fits && !SplitsWord(narrower.lines, parsed.letters)) block = std::move(narrower);
    }

    float height = 0;
    for (const Line& line : block.lines) height += line.height * lineGap;
    height -= block.lines.back().height * (lineGap - 1);

    Rect box = node->area->Local();
    letters.clear();
    links.clear();
    float top = box.y + box.height - (box.height - height) * (1 - align.y);
    for (const Line& line : block.lines) {
        Vec2 pen{box.x + (box.width - line.width) * align.x, top - line.ascent};
        for (size_t i = line.begin; i < line.end; i++) {
            AddLetter(i, pen, block);
            float advance = Advance(parsed.letters[i], block.scale, detail);
            if (int link = parsed.letters[i].link; link >= 0) {
                links.push_back({{pen.x, top - line.height, advance, line.height}, link});
            }
            pen.x += advance;
        }
        top -= line.height * lineGap;
    }
}

void Label::AddLetter(size_t index, Vec2 pen, const TextBlock& block)
{
    const RichText::Letter& from = parsed.letters[index];
    const TextStyle& look = TextStyle::Named(style);
    float tall = SizeOf(from, block.scale);
    Letter letter;
    letter.baseline = pen.y;
    letter.source = index;
    if (from.name >= 0) {
        auto sprite = Sprites::Get(parsed.names[size_t(from.name)]);
        letter.picture = true;
        letter.texture = sprite->texture.get();
        Glyph glyph{letter.texture,
                    sprite->region,
                    {0, -tall * pictureDepth, Advance(from, block.scale, block.detail), tall * pictureHeight}};
        Box(letter.corners, pen, glyph, {1, 1, 1, color.a});
    } else {
        Font& font = Font::Named(look.font);
        Color ink = from.color ? from.color->WithAlpha(from.color->a * color.a) : color;
        float thicken = IsChinese(from.code) ? look.thicken / 2 : look.thicken;
        Glyph face = font.Get(from.code, tall, thicken, block.detail);
        letter.texture = face.texture;
        Box(letter.corners, pen, face, ink);
        if (look.outlineWidth > 0 && face.texture) {
            Glyph edge = font.Get(from.code, tall, thicken + look.outlineWidth, block.detail);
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
    enum class Part { Outline, Face };
    auto draw = [&](Part part, Vec2 shift) {
        auto textureOf = [part](const Letter& letter) {
            return part == Part::Outline ? letter.edgeTexture : letter.texture;
        };
        for (size_t i = 0; i < count;) {
            const Texture* texture = textureOf(letters[i]);
            bool picture = letters[i].picture;
            vertices.clear();
            indices.clear();
            // Neighbouring letters from the same texture become one mesh; each picture is drawn by itself.
            do {
                int first = int(vertices.size());
                for (Vertex corner : part == Part::Outline ? letters[i].edge : letters[i].corners) {
                    corner.place += shift;
                    if (!picture) corner.color = InLooks(corner.color, Ink::Alone);
                    vertices.push_back(corner);
                }
                indices.insert(indices.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
                i++;
            } while (!picture && i < count && textureOf(letters[i]) == texture && !letters[i].picture);
            if (!texture) continue;
            if (picture) {
                Paint(painter, texture, Rect::Between(vertices[1].picture, vertices[3].picture), vertices, indices);
            } else {
                // The letters are white: the vertices colour them.
                painter.Mesh(texture, vertices, indices, node->World());
            }
        }
    };
    if (look.shadow > 0) draw(Part::Outline, {0, -look.shadow});
    if (look.outlineWidth > 0) draw(Part::Outline, {});
    draw(Part::Face, {});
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
