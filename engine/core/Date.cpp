#include "engine/core/Date.h"

#include <algorithm>
#include <chrono>

#include "engine/core/Format.h"

namespace engine {
namespace {

using std::chrono::sys_days;

constexpr int64_t dayLength = 24 * 60 * 60 * 1000;

struct Field {
    char letter;
    int32_t Date::* part;
    int32_t lowest, highest;
};
constexpr Field fields[] = {
    {'y', &Date::year, 1, 9999},       {'M', &Date::month, 1, 12},  {'d', &Date::day, 1, 31},
    {'H', &Date::hour, 0, 23},         {'m', &Date::minute, 0, 59}, {'s', &Date::second, 0, 59},
    {'f', &Date::millisecond, 0, 999},
};

// Removes the next field from the pattern and returns it; for a character that stands for itself returns null.
const Field* NextField(std::string_view& pattern, size_t& width)
{
    auto field = std::ranges::find(fields, pattern[0], &Field::letter);
    width = field == std::end(fields) ? 1 : std::min(pattern.find_first_not_of(pattern[0]), pattern.size());
    pattern.remove_prefix(width);
    return field == std::end(fields) ? nullptr : field;
}

}  // namespace

Date DateOf(int64_t milliseconds, int32_t zoneMinutes)
{
    // Points in time outside the years 1 to 9999 count as the first or last millisecond of those years, in UTC as well
    // as in the time zone.
    constexpr int64_t first = sys_days(std::chrono::year(1) / 1 / 1).time_since_epoch().count() * dayLength;
    constexpr int64_t last = sys_days(std::chrono::year(10000) / 1 / 1).time_since_epoch().count() * dayLength - 1;
    milliseconds = std::clamp(milliseconds, first, last) + int64_t(zoneMinutes) * 60'000;
    milliseconds = std::clamp(milliseconds, first, last);

    auto days = std::chrono::floor<std::chrono::days>(std::chrono::milliseconds(milliseconds));
    std::chrono::year_month_day date{sys_days(days)};
    auto rest = int32_t(milliseconds - days.count() * dayLength);
    return {int32_t(date.year()),
            int32_t(unsigned(date.month())),
            int32_t(unsigned(date.day())),
            rest / 3'600'000,
            rest / 60'000 % 60,
            rest / 1000 % 60,
            rest % 1000,
            int32_t(std::chrono::weekday(sys_days(days)).c_encoding())};
}

int64_t MillisecondsOf(const Date& date, int32_t zoneMinutes)
{
    int32_t months = date.year * 12 + date.month - 1;
    sys_days firstOfMonth = std::chrono::year(months / 12) / std::chrono::month(unsigned(months % 12) + 1) / 1;
    int64_t days = firstOfMonth.time_since_epoch().count() + date.day - 1;
    int64_t minutes = (days * 24 + date.hour) * 60 + date.minute - zoneMinutes;
    return (minutes * 60 + date.second) * 1000 + date.millisecond;
}

std::string FormatDate(std::string_view pattern, int64_t milliseconds, int32_t zoneMinutes)
{
    Date date = DateOf(milliseconds, zoneMinutes);
    std::string text;
    while (!pattern.empty()) {
        char first = pattern[0];
        size_t width;
        if (const Field* field = NextField(pattern, width)) {
            text += ToText(date.*field->part, std::string(width, '0'));
        } else {
            text += first;
        }
    }
    return text;
}

std::optional<int64_t> ReadDate(std::string_view pattern, std::string_view text, int32_t zoneMinutes)
{
    Date date;
    while (!pattern.empty()) {
        char first = pattern[0];
        size_t width;
        const Field* field = NextField(pattern, width);
        if (!field) {
            if (!text.starts_with(first)) return {};
            text.remove_prefix(1);
            continue;
        }
        // A single letter in the pattern accepts one digit or two.
        size_t digits = 0;
        int32_t value = 0;
        while (digits < std::max<size_t>(width, 2) && digits < text.size() && text[digits] >= '0' &&
               text[digits] <= '9') {
            value = value * 10 + (text[digits++] - '0');
        }
        if (digits < width || value < field->lowest || value > field->highest) return {};
        date.*field->part = value;
        text.remove_prefix(digits);
    }
    int64_t milliseconds = MillisecondsOf(date);
    // A date such as 31 April has become 1 May by now and is refused.
    if (!text.empty() || DateOf(milliseconds).day != date.day) return {};
    return milliseconds - int64_t(zoneMinutes) * 60'000;
}

}  // namespace engine
