#include "engine/ui/RichText.h"

#include "engine/core/Text.h"
#include "engine/scene/FieldTypes.h"

namespace engine {
namespace {

constexpr char32_t plainMark = 1;  // the letter after this mark is plain text, even where it is "<"

constexpr std::pair<std::string_view, uint32_t> colorNames[] = {
    {"black", 0x000000},  {"blue", 0x0000FF}, {"brown", 0xA52A2A}, {"cyan", 0x00FFFF},
    {"green", 0x008000},  {"grey", 0x808080}, {"lime", 0x00FF00},  {"orange", 0xFFA500},
    {"purple", 0x800080}, {"red", 0xFF0000},  {"white", 0xFFFFFF}, {"yellow", 0xFFFF00}};

std::optional<Color> ReadColor(std::string_view name)
{
    for (auto [known, value] : colorNames) {
        if (known == name) return Color::Hex(value);
    }
    Color color;
    if (name.starts_with('#') && ReadField(name, color)) return color;
    return {};
}

std::string_view Unquoted(std::string_view value)
{
    if (value.size() >= 2 && (value[0] == '"' || value[0] == '\'') && value.back() == value[0]) {
        return value.substr(1, value.size() - 2);
    }
    return value;
}

// The values of the tags that are open at the moment, the innermost last.
struct Open {
    std::vector<Color> colors;
    std::vector<float> sizes;
    std::vector<int> links;
};

template <class T>
bool Close(std::vector<T>& open)
{
    if (!open.empty()) open.pop_back();
    return true;
}

int NameOf(RichText& text, std::string_view name)
{
    text.names.emplace_back(name);
    return int(text.names.size()) - 1;
}

bool ReadTag(std::string_view tag, Open& open, RichText& text)
{
    if (tag == "/color") return Close(open.colors);
    if (tag == "/size") return Close(open.sizes);
    if (tag == "/link") return Close(open.links);

    size_t equals = tag.find('=');
    std::string_view name = tag.substr(0, equals);
    std::string_view value = equals == tag.npos ? std::string_view() : Unquoted(tag.substr(equals + 1));
    if (tag.starts_with('#') || name == "color") {
        auto color = ReadColor(tag.starts_with('#') ? tag : value);
        if (color) open.colors.push_back(*color);
        return color.has_value();
    }
    if (name == "size") {
        auto size = text::ToDouble(value);
        if (size) open.sizes.push_back(float(*size));
        return size.has_value();
    }
    if (name == "link" && !value.empty()) {
        open.links.push_back(NameOf(text, value));
        return true;
    }
    if ((name == "sprite name" || name == "sprite") && !value.empty()) {
        text.letters.push_back({0,
                                {},
                                open.sizes.empty() ? 0 : open.sizes.back(),
                                NameOf(text, value),
                                open.links.empty() ? -1 : open.links.back()});
        return true;
    }
    return false;
}

}  // namespace

RichText RichText::Read(std::string_view utf8)
{
    RichText text;
    Open open;
    std::u32string letters = text::Decode(utf8);
    for (size_t i = 0; i < letters.size(); i++) {
        if (letters[i] == plainMark) {
            if (++i == letters.size()) break;
        } else if (letters[i] == '<') {
            size_t end = letters.find_first_of(U"<>", i + 1);
            if (end != letters.npos && letters[end] == '>' &&
                ReadTag(text::Encode(letters.substr(i + 1, end - i - 1)), open, text)) {
                i = end;
                continue;
            }
        }
        if (letters[i] != '\n' && text::IsInvisible(letters[i])) continue;
        text.letters.push_back({letters[i], open.colors.empty() ? std::nullopt : std::optional(open.colors.back()),
                                open.sizes.empty() ? 0 : open.sizes.back(), -1,
                                open.links.empty() ? -1 : open.links.back()});
    }
    return text;
}

std::string RichText::Escape(std::string_view text, size_t most)
{
    return text::Replace(text::Replace(text::Substring(text, 0, most), "\x01", ""), "<", "\x01<");
}

}  // namespace engine
