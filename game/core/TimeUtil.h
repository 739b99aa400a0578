#pragma once
#include <cstdint>
#include <string>

#include "engine/core/Date.h"

// The end of the day, and countdowns of some hours. "Now" comes from the server's clock; dates are in the device's time
// zone. For countdowns that may last for days use SharedTexts::GetMajorTimeStr.
class TimeUtil {
public:
    static bool IsNewDay(const engine::Date& end);                  // whether the end of the day has passed
    static engine::Date GetTodayEndTime();                          // today at 23:59:59
    static int32_t GetTodayRemainingTime(const engine::Date& end);  // whole seconds, below 0 once the day has ended

    static std::string ConvertSecondsToDateTimeString(int32_t seconds, bool trimZeroHour = false);  // 01:02:05
    static std::string ConvertSecondsToCountDown(int32_t seconds);                                  // 01h02m05s
};
