#pragma once
#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>
#include <type_traits>

namespace engine {

// One value for Format to insert. An Argument does not copy a text, so it must not outlive the call it is made for.
class Argument {
public:
    enum class Kind { Text, Whole, Float, Double };

    Argument(std::string_view value) : kind(Kind::Text), text(value) {}
    Argument(const std::string& value) : kind(Kind::Text), text(value) {}
    Argument(const char* value) : kind(Kind::Text), text(value) {}
    Argument(bool value) : kind(Kind::Text), text(value ? "True" : "False") {}
    Argument(char) = delete;  // ambiguous: pass a text or a number instead
    Argument(float value) : kind(Kind::Float), real(value) {}
    Argument(double value) : kind(Kind::Double), real(value) {}
    template <class T>
        requires(std::is_integral_v<T> || std::is_enum_v<T>)
    Argument(T value) : kind(Kind::Whole), negative(value < T()), bits(uint64_t(value)), size(sizeof(T))
    {
    }

    Kind kind;
    std::string_view text;
    double real = 0;
    bool negative = false;
    uint64_t bits = 0;  // a whole number, extended to 64 bits
    size_t size = 0;    // sizeof the integer type that was passed
};

// Replaces placeholders such as {0}, {1:D2}, {0:00}, {0:X8}, {0:f1}, {0:#0.00} and {0:.00} by the arguments; {{ and }}
// stand for single braces. A placeholder that cannot be filled stays as written: texts come from tables and
// translators, and none of them may stop the game. A float prints up to 7 significant digits, a double 15. If the
// pattern asks for fewer, these digits are rounded, halves away from zero.
std::string FormatList(std::string_view pattern, std::initializer_list<Argument> arguments);

template <class... Args>
std::string Format(std::string_view pattern, const Args&... arguments)
{
    return FormatList(pattern, {Argument(arguments)...});
}

// Writes a single value. The pattern is what follows the colon in a placeholder, such as "D2" or "0.00"; without one,
// or with one that is not understood, the value is written plainly.
std::string ToText(const Argument& value, std::string_view pattern = {});

}  // namespace engine
