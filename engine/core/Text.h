#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// UTF-8 text as the game counts it: lengths and cuts in code points, limits of stored names in bytes.
namespace engine::text {

std::u32string Decode(std::string_view utf8);  // broken bytes become U+FFFD
std::string Encode(std::u32string_view codePoints);
std::string Encode(char32_t codePoint);
std::string Clean(std::string_view utf8);  // the same text with broken bytes replaced
bool IsInvisible(char32_t letter);         // control letters, and marks that steer how others are written
size_t Length(std::string_view utf8);
std::string Cut(std::string_view utf8, size_t from, size_t count = SIZE_MAX);
std::string CutBytes(std::string_view utf8, size_t limit);  // drops whole characters until it fits

std::vector<std::string> Split(std::string_view all, char separator);  // "" gives one empty part
std::string_view Trim(std::string_view all);
std::string Upper(std::string_view ascii);
std::string Lower(std::string_view ascii);
std::string Replace(std::string_view all, std::string_view old, std::string_view with);

// The whole text as a number, blanks around it aside, or nothing.
std::optional<int32_t> ToInt(std::string_view all);
std::optional<int64_t> ToInt64(std::string_view all);
std::optional<double> ToDouble(std::string_view all);

}  // namespace engine::text
