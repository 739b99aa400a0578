#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// Functions for UTF-8 text. Length and Substring count code points; LimitBytes counts bytes, for the limits of stored
// names.
namespace engine::text {

std::u32string Decode(std::string_view utf8);  // broken bytes become U+FFFD
std::string Encode(std::u32string_view codePoints);
std::string Encode(char32_t codePoint);
std::string Clean(std::string_view utf8);  // the same text with broken bytes replaced
bool IsInvisible(char32_t letter);         // control characters, and marks that only change how others are shown
size_t Length(std::string_view utf8);
std::string Substring(std::string_view utf8, size_t from, size_t count = SIZE_MAX);
std::string LimitBytes(std::string_view utf8, size_t limit);  // leaves out each character that no longer fits

std::vector<std::string> Split(std::string_view all, char separator);  // "" gives one empty part
std::string_view Trim(std::string_view all);
std::string Upper(std::string_view ascii);
std::string Lower(std::string_view ascii);
std::string Replace(std::string_view all, std::string_view old, std::string_view with);

// The whole text as a number, ignoring blanks around it. Returns nullopt if it is not a number or out of range.
std::optional<int32_t> ToInt(std::string_view all);
std::optional<int64_t> ToInt64(std::string_view all);
std::optional<double> ToDouble(std::string_view all);

}  // namespace engine::text
