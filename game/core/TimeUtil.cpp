#include "game/core/TimeUtil.h"

#include "engine/core/Format.h"
#include "engine/core/Time.h"
#include "game/core/TimerMgr.h"

using engine::Format;

namespace {

// Milliseconds from now until the date; below 0 once it has passed.
int64_t LeftUntil(const engine::Date& end)
{
    return engine::MillisecondsOf(end, engine::Time::ZoneMinutes()) - TimerMgr::GetMillisecond();
}

}  // namespace

bool TimeUtil::IsNewDay(const engine::Date& end) { return LeftUntil(end) < 0; }

engine::Date TimeUtil::GetTodayEndTime()
{
    engine::Date today = TimerMgr::GetDateTime();
    return {today.year, today.month, today.day, 23, 59, 59, 0, today.weekday};
}

int32_t TimeUtil::GetTodayRemainingTime(const engine::Date& end) { return int32_t(LeftUntil(end) / 1000); }

std::string TimeUtil::ConvertSecondsToDateTimeString(int32_t seconds, bool trimZeroHour)
{
    int32_t hours = seconds / 3600, minutes = seconds / 60 % 60, rest = seconds % 60;
    if (hours == 0 && trimZeroHour) return Format("{0:D2}:{1:D2}", minutes, rest);
    return Format("{0:D2}:{1:D2}:{2:D2}", hours, minutes, rest);
}

std::string TimeUtil::ConvertSecondsToCountDown(int32_t seconds)
{
    int32_t hours = seconds / 3600, minutes = seconds / 60 % 60, rest = seconds % 60;
    if (seconds >= 3600) return Format("{0:D2}h{1:D2}m{2:D2}s", hours, minutes, rest);
    if (minutes < 1) return Format("{0:D2}s", rest);
    return Format("{0:D2}m{1:D2}s", minutes, rest);
}
