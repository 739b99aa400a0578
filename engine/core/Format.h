#pragma once
#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>
#include <type_traits>

namespace engine {

// One value to be set into a text. float prints up to 7 significant digits, double 15.
class Argument {
public:
    enum class Kind { Text, Int, Unsigned, Float, Double };

    Argument(std::string_view value) : kind(Kind::Text), text(value) {}
    Argument(const std::string& value) : kind(Kind::Text), text(value) {}
    Argument(const char* value) : kind(Kind::Text), text(value) {}
    Argument(bool value) : kind(Kind::Text), text(value ? "True" : "False") {}
    Argument(float value) : kind(Kind::Float), real(value) {}
    Argument(double value) : kind(Kind::Double), real(value) {}
    template <class T>
    requires(std::is_integral_v<T> || std::is_enum_v<T>) Argument(T value)
        : kind(std::is_signed_v<T> ? Kind::Int : Kind::Unsigned), whole(int64_t(value))
    {
    }

    Kind kind;
    std::string_view text;
    int64_t whole = 0;
    double real = 0;
};

// Fills {0}, {1:D2}, {0:00}, {0:X}, {0:X8}, {0:f1}, {0:0.0}, {0:#0.00}, {0:.00}. What it cannot fill stays as written:
// texts come from tables and translators, and none of them may stop the game.
std::string FormatList(std::string_view pattern, std::initializer_list<Argument> arguments);

template <class... Args>
std::string Format(std::string_view pattern, const Args&... arguments)
{
    return FormatList(pattern, {Argument(arguments)...});
}

// One value alone, by one of the patterns above ("" for the plain form).
std::string ToText(const Argument& value, std::string_view pattern = {});

}  // namespace engine
