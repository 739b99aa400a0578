#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

// A point in time as calendar and clock show it in one time zone.
struct Date {
    int32_t year = 1970, month = 1, day = 1, hour = 0, minute = 0, second = 0, millisecond = 0;
    int32_t weekday = 4;  // Sunday is 0
};

// All functions below take points in time as milliseconds since 1970 in UTC, and time zones as minutes east of UTC.
Date DateOf(int64_t milliseconds, int32_t zoneMinutes = 0);
// Fields may be out of range: day 0 is the last day of the month before. The weekday is ignored.
int64_t MillisecondsOf(const Date& date, int32_t zoneMinutes = 0);

// Patterns of yyyy M MM d dd H HH m mm s ss fff in any order; other characters stand for themselves.
std::string FormatDate(std::string_view pattern, int64_t milliseconds, int32_t zoneMinutes = 0);
// Returns nullopt if the text does not match the pattern or names a date that does not exist.
std::optional<int64_t> ReadDate(std::string_view pattern, std::string_view text, int32_t zoneMinutes = 0);

}  // namespace engine
