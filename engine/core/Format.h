#pragma once
#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>
#include <type_traits>

namespace engine {

// One value to be set into a text. It only looks at a text given to it, so it lives no longer than the call.
class Argument {
public:
    enum class Kind { Text, Whole, Float, Double };

    Argument(std::string_view value) : kind(Kind::Text), text(value) {}
    Argument(const std::string& value) : kind(Kind::Text), text(value) {}
    Argument(const char* value) : kind(Kind::Text), text(value) {}
    Argument(bool value) : kind(Kind::Text), text(value ? "True" : "False") {}
    Argument(char) = delete;  // a letter or a number? say which
    Argument(float value) : kind(Kind::Float), real(value) {}
    Argument(double value) : kind(Kind::Double), real(value) {}
    template <class T>
    requires(std::is_integral_v<T> || std::is_enum_v<T>) Argument(T value)
        : kind(Kind::Whole), negative(value < T()), bits(uint64_t(value)), size(sizeof(T))
    {
    }

    Kind kind;
    std::string_view text;
    double real = 0;
    bool negative = false;
    uint64_t bits = 0;  // of a whole number, as wide as its type
    size_t size = 0;    // of that type
};

// Fills {0}, {1:D2}, {0:00}, {0:X8}, {0:f1}, {0:#0.00}, {0:.00} and the like; {{ and }} stand for single braces. What
// it cannot fill stays as written: texts come from tables and translators, and none of them may stop the game. float
// prints up to 7 significant digits, double 15; of these the last place asked for rounds half away from zero.
std::string FormatList(std::string_view pattern, std::initializer_list<Argument> arguments);

template <class... Args>
std::string Format(std::string_view pattern, const Args&... arguments)
{
    return FormatList(pattern, {Argument(arguments)...});
}

// One value alone, by one of the patterns above; without one, or with one that says nothing, in the plain form.
std::string ToText(const Argument& value, std::string_view pattern = {});

}  // namespace engine
