#include "engine/core/Text.h"

#include <charconv>
#include <cmath>

namespace engine::text {
namespace {

constexpr char32_t broken = 0xFFFD;

// Reads the code point that begins at `at` and moves `at` behind it. An invalid sequence gives `broken`. A later byte
// that does not fit is not skipped, because another code point may begin there.
char32_t Next(std::string_view utf8, size_t& at)
{
    auto first = static_cast<unsigned char>(utf8[at++]);
    if (first < 0x80) return first;
    if (first < 0xC2 || first > 0xF4) return broken;
    int following = first < 0xE0 ? 1 : first < 0xF0 ? 2 : 3;
    char32_t value = first & (0x3F >> following);
    // The range allowed for the second byte excludes surrogates, code points above U+10FFFF and those that fit into
    // fewer bytes.
    unsigned char low = first == 0xE0 ? 0xA0 : first == 0xF0 ? 0x90 : 0x80;
    unsigned char high = first == 0xED ? 0x9F : first == 0xF4 ? 0x8F : 0xBF;
    for (; following > 0; following--) {
        if (at == utf8.size()) return broken;
        auto byte = static_cast<unsigned char>(utf8[at]);
        if (byte < low || byte > high) return broken;
        value = value << 6 | (byte & 0x3F);
        low = 0x80, high = 0xBF;
        at++;
    }
    return value;
}

void Append(std::string& utf8, char32_t c)
{
    if (c > 0x10FFFF || (c >= 0xD800 && c < 0xE000)) c = broken;
    if (c < 0x80) {
        utf8 += char(c);
        return;
    }
    int following = c < 0x800 ? 1 : c < 0x10000 ? 2 : 3;
    // The first byte begins with as many ones as the sequence has bytes.
    utf8 += char(0xFF << (7 - following) | (c >> 6 * following));
    while (following-- > 0) utf8 += char(0x80 | ((c >> 6 * following) & 0x3F));
}

std::string Mapped(std::string_view ascii, char from, char to, int shift)
{
    std::string all(ascii);
    for (char& c : all) {
        if (c >= from && c <= to) c = char(c + shift);
    }
    return all;
}

template <class T>
std::optional<T> Number(std::string_view all)
{
    all = Trim(all);
    if (all.starts_with('+') && !all.starts_with("+-")) all.remove_prefix(1);  // from_chars reads no plus sign
    T value;
    auto [end, failure] = std::from_chars(all.data(), all.data() + all.size(), value);
    if (failure != std::errc() || end != all.data() + all.size()) return {};
    return value;
}

}  // namespace

std::u32string Decode(std::string_view utf8)
{
    std::u32string all;
    all.reserve(utf8.size());
    for (size_t at = 0; at < utf8.size();) all += Next(utf8, at);
    return all;
}

std::string Encode(std::u32string_view codePoints)
{
    std::string utf8;
    for (char32_t c : codePoints) Append(utf8, c);
    return utf8;
}

std::string Encode(char32_t codePoint) { return Encode(std::u32string_view(&codePoint, 1)); }

std::string Clean(std::string_view utf8) { return Encode(Decode(utf8)); }

bool IsInvisible(char32_t letter)
{
    constexpr std::pair<char32_t, char32_t> ranges[] = {{0, 0x1F},        {0x7F, 0x9F},     {0xAD, 0xAD},
                                                        {0x200B, 0x200F}, {0x2028, 0x202E}, {0x2060, 0x206F},
                                                        {0xFE00, 0xFE0F}, {0xFEFF, 0xFEFF}, {0xE0000, 0xE01EF}};
    return std::any_of(std::begin(ranges), std::end(ranges),
                       [letter](auto& range) { return letter >= range.first && letter <= range.second; });
}

size_t Length(std::string_view utf8)
{
    size_t length = 0;
    for (size_t at = 0; at < utf8.size(); length++) Next(utf8, at);
    return length;
}

std::string Substring(std::string_view utf8, size_t from, size_t count)
{
    size_t begin = 0;
    for (; from > 0 && begin < utf8.size(); from--) Next(utf8, begin);
    size_t end = begin;
    for (; count > 0 && end < utf8.size(); count--) Next(utf8, end);
    return std::string(utf8.substr(begin, end - begin));
}

std::string LimitBytes(std::string_view utf8, size_t limit)
{
    std::string fits;
    for (size_t at = 0; at < utf8.size();) {
        size_t begin = at;
        Next(utf8, at);
        if (fits.size() + at - begin <= limit) fits += utf8.substr(begin, at - begin);
    }
    return fits;
}

std::vector<std::string> Split(std::string_view all, char separator)
{
    std::vector<std::string> parts;
    for (;;) {
        size_t end = all.find(separator);
        parts.emplace_back(all.substr(0, end));
        if (end == all.npos) return parts;
        all.remove_prefix(end + 1);
    }
}

std::string_view Trim(std::string_view all)
{
    constexpr std::string_view blanks = " \t\r\n\v\f", wide = "\u3000";  // the wide space of Chinese keyboards
    size_t begin = all.find_first_not_of(blanks);
    if (begin == all.npos) return {};
    all = all.substr(begin, all.find_last_not_of(blanks) - begin + 1);
    if (all.starts_with(wide)) return Trim(all.substr(wide.size()));
    return all.ends_with(wide) ? Trim(all.substr(0, all.size() - wide.size())) : all;
}

std::string Upper(std::string_view ascii) { return Mapped(ascii, 'a', 'z', 'A' - 'a'); }
std::string Lower(std::string_view ascii) { return Mapped(ascii, 'A', 'Z', 'a' - 'A'); }

std::string Replace(std::string_view all, std::string_view old, std::string_view with)
{
    std::string result;
    for (;;) {
        size_t at = old.empty() ? all.npos : all.find(old);
        result += all.substr(0, at);
        if (at == all.npos) return result;
        result += with;
        all.remove_prefix(at + old.size());
    }
}

std::optional<int32_t> ToInt(std::string_view all) { return Number<int32_t>(all); }
std::optional<int64_t> ToInt64(std::string_view all) { return Number<int64_t>(all); }

std::optional<double> ToDouble(std::string_view all)
{
    auto value = Number<double>(all);
    return value && std::isfinite(*value) ? value : std::nullopt;
}

}  // namespace engine::text
