#pragma once
#include <cstdint>
#include <functional>
#include <string>

#include "engine/core/Date.h"
#include "engine/scene/Component.h"

// The server's clock, which every countdown follows, and the timers that run on it. A timer is known by its number; it
// calls back once, in the first frame in which its time is up, and numbers of timers that are gone do no harm.
class TimerMgr : public engine::Component {
public:
    using TimerCallBack = std::function<void()>;

    TimerMgr() { updateOrder = -3; }
    void Bind(engine::Binder& binder) override;
    void Created() override;
    void Update() override;

    // ---- timers. 0 for a duration that is none. One that loops begins again and again and never calls back.
    static int32_t OpenOneTimerWithSecond(float duration, TimerCallBack callback, bool loop = false);
    static int32_t OpenOneTimerWithMillisecond(int64_t duration, TimerCallBack callback, bool loop = false);
    static bool IsTimerOpen(int32_t id);
    static void CloseOneTimer(int32_t id);  // without calling back
    static void ClearAllTimer();

    static int64_t GetRemainTimeToLong(int32_t id);  // ms
    static float GetRemainTimeToFloat(int32_t id);
    static int32_t GetRemainTimeToInt(int32_t id);  // whole seconds

    // These leave timers alone that have ended.
    static void Reset(int32_t id);
    static void AppendTime(int32_t id, float seconds);
    static void TimerPause(int32_t id);  // its end waits, but does not move
    static void TimerContinue(int32_t id);
    static bool TimerIsPause(int32_t id);

    // All timers stand still meanwhile. The clock goes on, and so do delayed actions.
    static void Pause();
    static void Resume();
    static bool IsPaused();

    // ---- the clock: ms since 1970 as the server counts them; until NetAPI has first asked it, ms since the start
    static void SetMillisecond(int64_t time);
    static int64_t GetMillisecond();
    static int32_t GetSeconds();

    // Dates of the device's zone.
    static engine::Date GetDateTime();
    static engine::Date GetDateTime(int64_t seconds);
    static int64_t GetTime(const engine::Date& date);  // seconds since 1970
    // Dates of UTC.
    static engine::Date GetServerDateTime();
    static engine::Date ConvertUTCTimestampToDateTime(int64_t seconds);
    static int32_t ConverDateTimeToTimestamp(const engine::Date& date);

    // "5 minutes ago", for a time of the server in seconds; 0 stands for now.
    static std::string GetTimeString(int64_t seconds);
};
