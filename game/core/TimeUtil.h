#pragma once
#include <cstdint>
#include <string>

#include "engine/core/Date.h"

// Days and countdowns as players see them. Now is the server's clock, dates are of the device's zone. What is over
// within hours runs as a clock; what may last for days is told in words: SharedTexts::GetMajorTimeStr.
class TimeUtil {
public:
    static bool IsNewDay(const engine::Date& end);                  // whether it has passed
    static engine::Date GetTodayEndTime();                          // 23:59:59
    static int32_t GetTodayRemainingTime(const engine::Date& end);  // whole seconds, below 0 once it has passed

    static std::string ConvertSecondsToDateTimeString(int32_t seconds, bool trimZeroHour = false);  // 01:02:05
    static std::string ConvertSecondsToCountDown(int32_t seconds);                                  // 01h02m05s
};
