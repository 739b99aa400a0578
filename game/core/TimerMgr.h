#pragma once
#include <cstdint>
#include <functional>
#include <string>

#include "engine/core/Date.h"
#include "engine/scene/Component.h"

// The server's clock, which every countdown follows, and the timers that run on it. A timer calls back once, in the
// first frame after its time is up. It is known by its id; using the id of a timer that has ended does no harm.
class TimerMgr : public engine::Component {
public:
    using TimerCallBack = std::function<void()>;

    TimerMgr() { updateOrder = -3; }
    void Created() override;
    void Update() override;

    // ---- timers. Opening one returns its id, or 0 unless the duration is above 0. A timer that loops starts again
    // each time it ends, and never calls back.
    static int32_t OpenOneTimerWithSecond(float duration, TimerCallBack callback, bool loop = false);
    static int32_t OpenOneTimerWithMillisecond(int64_t duration, TimerCallBack callback, bool loop = false);
    static bool IsTimerOpen(int32_t id);
    static void CloseOneTimer(int32_t id);  // without calling back
    static void ClearAllTimer();

    static int64_t GetRemainTimeToLong(int32_t id);  // ms
    static float GetRemainTimeToFloat(int32_t id);
    static int32_t GetRemainTimeToInt(int32_t id);  // whole seconds
    static int64_t GetPastTime(int32_t id);         // ms since the timer last began

    // These do nothing when the timer has ended.
    static void Reset(int32_t id);
    static void AppendTime(int32_t id, float seconds);
    static void DecreaseTime(int32_t id, float seconds);
    static void TimerPause(int32_t id);  // time still runs down, but the timer does not end
    static void TimerContinue(int32_t id);
    static bool TimerIsPause(int32_t id);

    // From now on the timer also stands still while the time scale is 0. Others go on then, such as those of festivals.
    static void FollowGame(int32_t id);

    // Between Pause and Resume all timers stand still, until each caller of Pause has called Resume. The clock goes on,
    // and so do the delayed actions of Timer.
    static void Pause();
    static void Resume();
    static bool IsPaused();

    // ---- the clock: milliseconds since 1970 on the server's clock. Until NetAPI has asked the server for its time,
    // milliseconds since the game started.
    static void SetMillisecond(int64_t time);
    static int64_t GetMillisecond();
    static int64_t GetSeconds();

    // Dates in the device's time zone.
    static engine::Date GetDateTime();
    static engine::Date GetDateTime(int64_t seconds);
    static int64_t GetTime(const engine::Date& date);  // seconds since 1970
    // Dates in UTC.
    static engine::Date GetServerDateTime();
    static engine::Date ConvertUTCTimestampToDateTime(int64_t seconds);
    static int64_t ConverDateTimeToTimestamp(const engine::Date& date);

    // "5 min ago", for a time in seconds of the server's clock; 0 stands for now.
    static std::string GetTimeString(int64_t seconds);
};
