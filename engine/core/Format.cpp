#include "engine/core/Format.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <optional>

#include "engine/core/Text.h"

namespace engine {
namespace {

// What a number pattern asks for: at least `before` digits in front of the decimal point, and from `behind` to
// `mostBehind` digits after it.
struct Places {
    int before = 1;
    int behind = 0, mostBehind = 400;  // 400: more than any number has
};

// A number as its decimal digits, without leading zeros, so 0 has none. `point` digits stand in front of the decimal
// point; a negative `point` counts the zeros that follow the decimal point before the first digit.
struct Decimal {
    bool negative = false;
    std::string digits;
    int point = 0;
};

// A whole number from 0 to 99; nullopt for any other text.
std::optional<int> ReadSmallNumber(std::string_view digits)
{
    int number = 0;
    auto [end, failure] = std::from_chars(digits.data(), digits.data() + digits.size(), number);
    if (failure != std::errc() || end != digits.data() + digits.size() || number < 0 || number > 99) return {};
    return number;
}

std::optional<Places> ReadPlaces(std::string_view pattern)
{
    if (pattern.empty()) return Places();
    char kind = text::Lower(pattern)[0];
    if (kind == 'd' || kind == 'f') {
        auto count = pattern.size() > 1 ? ReadSmallNumber(pattern.substr(1)) : kind == 'd' ? 1 : 2;
        if (!count) return {};
        return kind == 'd' ? Places{*count, 0, 0} : Places{1, *count, *count};
    }
    if (pattern.find_first_not_of("0#.") != pattern.npos) return {};
    size_t point = std::min(pattern.find('.'), pattern.size());
    std::string_view before = pattern.substr(0, point), behind = pattern.substr(std::min(point + 1, pattern.size()));
    if (behind.find('.') != behind.npos) return {};
    return Places{int(std::ranges::count(before, '0')), int(std::ranges::count(behind, '0')), int(behind.size())};
}

Decimal Digits(const Argument& value)
{
    char text[32];
    Decimal number;
    if (value.kind == Argument::Kind::Whole) {
        uint64_t magnitude = value.negative ? 0 - value.bits : value.bits;
        number.digits.assign(text, std::to_chars(text, std::end(text), magnitude).ptr);
        number.negative = value.negative;
        number.point = int(number.digits.size());
    } else {
        // to_chars writes "d.ddde+xx", here with 7 significant digits for a float and 15 for a double.
        int precision = value.kind == Argument::Kind::Float ? 6 : 14;
        char* end =
            std::to_chars(text, std::end(text), std::abs(value.real), std::chars_format::scientific, precision).ptr;
        char* exponent = std::find(text, end, 'e') + 1;
        number.digits = text[0] + std::string(text + 2, exponent - 1);
        number.negative = value.real < 0;
        if (*exponent == '+') exponent++;  // from_chars reads no plus sign
        std::from_chars(exponent, end, number.point);
        number.point++;
    }
    if (number.digits[0] == '0') number = {};
    return number;
}

// Cuts the number down to its first `keep` digits, rounding half away from zero.
void Round(Decimal& number, int keep)
{
    if (keep >= int(number.digits.size())) return;
    bool up = keep >= 0 && number.digits[size_t(keep)] >= '5';
    number.digits.resize(size_t(std::max(keep, 0)));
    if (!up) return;
    while (!number.digits.empty() && number.digits.back() == '9') number.digits.pop_back();
    if (number.digits.empty()) {
        number.digits = "1";
        number.point++;
    } else {
        number.digits.back()++;
    }
}

std::string Write(Decimal number, Places places)
{
    Round(number, number.point + places.mostBehind);
    while (!number.digits.empty() && number.digits.back() == '0') number.digits.pop_back();
    if (number.digits.empty()) number = {};

    int size = int(number.digits.size());
    // Places in front of the digits and behind them are filled with zeros.
    auto digit = [&](int at) { return at >= 0 && at < size ? number.digits[size_t(at)] : '0'; };
    std::string text = number.negative ? "-" : "";
    for (int at = std::min(0, number.point - places.before); at < number.point; at++) text += digit(at);
    int behind = std::max(places.behind, size - number.point);
    if (behind > 0) text += '.';
    for (int at = 0; at < behind; at++) text += digit(number.point + at);
    return text;
}

std::string Hexadecimal(const Argument& value, char kind, int width)
{
    char buffer[16];
    uint64_t bits = value.size < 8 ? value.bits & ((uint64_t(1) << 8 * value.size) - 1) : value.bits;
    std::string digits(buffer, std::to_chars(buffer, std::end(buffer), bits, 16).ptr);
    if (kind == 'X') digits = text::Upper(digits);
    return std::string(size_t(std::max(0, width - int(digits.size()))), '0') + digits;
}

// Returns nullopt if the pattern is invalid or does not suit the value.
std::optional<std::string> Written(const Argument& value, std::string_view pattern)
{
    if (value.kind == Argument::Kind::Text) return std::string(value.text);
    if (pattern.starts_with('X') || pattern.starts_with('x')) {
        auto width = pattern.size() > 1 ? ReadSmallNumber(pattern.substr(1)) : 0;
        if (!width || value.kind != Argument::Kind::Whole) return {};
        return Hexadecimal(value, pattern[0], *width);
    }
    auto places = ReadPlaces(pattern);
    if (!places) return {};
    if (std::isnan(value.real)) return "NaN";
    if (std::isinf(value.real)) return value.real < 0 ? "-Infinity" : "Infinity";
    return Write(Digits(value), *places);
}

}  // namespace

std::string ToText(const Argument& value, std::string_view pattern)
{
    auto text = Written(value, pattern);
    return text ? *text : *Written(value, {});
}

std::string FormatList(std::string_view pattern, std::initializer_list<Argument> arguments)
{
    std::string all;
    while (!pattern.empty()) {
        size_t brace = std::min(pattern.find_first_of("{}"), pattern.size());
        all += pattern.substr(0, brace);
        pattern.remove_prefix(brace);
        if (pattern.empty()) break;

        if (pattern.starts_with("{{") || pattern.starts_with("}}")) {
            all += pattern[0];
            pattern.remove_prefix(2);
            continue;
        }
        size_t end = pattern.find('}');
        if (pattern[0] == '{' && end != pattern.npos) {
            std::string_view inside = pattern.substr(1, end - 1);
            size_t colon = std::min(inside.find(':'), inside.size());
            auto index = ReadSmallNumber(inside.substr(0, colon));
            if (index && size_t(*index) < arguments.size()) {
                if (auto text = Written(arguments.begin()[*index], inside.substr(std::min(colon + 1, inside.size())))) {
                    all += *text;
                    pattern.remove_prefix(end + 1);
                    continue;
                }
            }
        }
        all += pattern[0];
        pattern.remove_prefix(1);
    }
    return all;
}

}  // namespace engine
