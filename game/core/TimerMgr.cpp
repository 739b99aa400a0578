#include "game/core/TimerMgr.h"

#include "engine/core/Dict.h"
#include "engine/core/Format.h"
#include "engine/core/Game.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "engine/scene/Fields.h"
#include "game/core/Debug.h"
#include "game/core/Timer.h"
#include "game/tables/L10NMgr.h"

using engine::Input;
using engine::Key;
using engine::Time;

namespace {

struct TimerData {
    TimerMgr::TimerCallBack callBack;
    bool loop = false;
    bool pause = false;
    int64_t totalTime = 0;
    int64_t startTimestamp = 0, endTimestamp = 0;
    bool running = false;
    bool followsGame = false;
};

struct State {
    int64_t serverTimestamp = 0;
    int64_t lastReading = 0;  // Time::Milliseconds() at the last update

    int32_t lastId = 0;
    engine::Dict<int32_t, TimerData> usingTimerDic;
    // Ids of timers that have ended or were closed. They are removed after the loop over all timers.
    std::vector<int32_t> deleteListWithCallback, deleteListNoCallback;

    int32_t pauses = 0;  // how many callers of Pause have not called Resume yet
    double pausedRealtime = 0;
};
engine::PerGame<State> S;

void RefreshRunning(TimerData& timer)
{
    if (!timer.pause) timer.running = S().serverTimestamp < timer.endTimestamp;
}

void Restart(TimerData& timer)
{
    timer.startTimestamp = S().serverTimestamp;
    timer.endTimestamp = timer.startTimestamp + timer.totalTime;
    RefreshRunning(timer);
}

void IncreaseTime(TimerData& timer, float seconds) { timer.endTimestamp += int64_t(seconds * 1000); }

TimerData* FindRunning(int32_t id)
{
    TimerData* timer = S().usingTimerDic.Find(id);
    return timer && timer->running ? timer : nullptr;
}

int32_t Open(int64_t milliseconds, TimerMgr::TimerCallBack callback, bool loop)
{
    int32_t id = ++S().lastId;
    TimerData& timer = S().usingTimerDic[id];
    timer.callBack = std::move(callback);
    timer.loop = loop;
    timer.totalTime = milliseconds;
    Restart(timer);
    return id;
}

void RecycleTimer(int32_t id)
{
    if (S().usingTimerDic.Remove(id)) return;
    Debug::Log("TimerMgrError", engine::Format("要回收的计时器不在使用列表中:{0}", id));
}

void UpdateAllTimer(int64_t passed)
{
    State& s = S();
    const bool isGameStill = engine::TimeScale::Now() == 0;
    for (auto& [id, timer] : s.usingTimerDic) {
        if (!timer.running) continue;
        if (s.pauses > 0 || (timer.followsGame && isGameStill)) {
            timer.endTimestamp += passed;
            continue;
        }
        RefreshRunning(timer);
        if (timer.running) continue;
        if (timer.loop) {
            Restart(timer);
        } else {
            s.deleteListWithCallback.push_back(id);
        }
    }
    if (s.pauses > 0) return;
    for (int32_t id : std::exchange(s.deleteListNoCallback, {})) RecycleTimer(id);
    for (int32_t id : std::exchange(s.deleteListWithCallback, {})) {
        // A callback before this one may have cleared all timers.
        if (TimerData* timer = s.usingTimerDic.Find(id)) {
            if (auto callback = std::exchange(timer->callBack, {})) engine::Guard("a timer", callback);
        }
        RecycleTimer(id);
    }
}

}  // namespace

COMPONENT(TimerMgr)

void TimerMgr::Created() { S().lastReading = Time::Milliseconds(); }

void TimerMgr::Update()
{
    State& s = S();
    int64_t now = Time::Milliseconds();
    const int64_t passed = now - std::exchange(s.lastReading, now);
    s.serverTimestamp += passed;
    Timer::Update();
    if (Input::IsHeld(Key::Control) && Input::WentDown(Key::Q)) {
        std::string date = engine::FormatDate("yyyy/M/d H:mm:ss", s.serverTimestamp, Time::ZoneMinutes());
        Debug::Log("TimerMgr", "服务器时间：" + date);
    }
    UpdateAllTimer(passed);
}

// ---- timers

int32_t TimerMgr::OpenOneTimerWithSecond(float duration, TimerCallBack callback, bool loop)
{
    constexpr float century = 100.0f * 366 * 86400;  // a much larger duration would not fit into int64_t
    if (duration > 0) return Open(int64_t(std::min(duration, century) * 1000), std::move(callback), loop);
    Debug::LogErrorFormat("计时器的计时时间存在问题：{0}", duration);
    return 0;
}

int32_t TimerMgr::OpenOneTimerWithMillisecond(int64_t duration, TimerCallBack callback, bool loop)
{
    if (duration > 0) return Open(duration, std::move(callback), loop);
    Debug::LogErrorFormat("计时器的计时时间存在问题：{0}", duration);
    return 0;
}

bool TimerMgr::IsTimerOpen(int32_t id) { return FindRunning(id) != nullptr; }

void TimerMgr::CloseOneTimer(int32_t id)
{
    TimerData* timer = S().usingTimerDic.Find(id);
    if (!timer) {
        Debug::Log("TimerMgr", engine::Format("外部主动关闭计时器,但正在计时的列表中没有此计时器:{0}", id));
        return;
    }
    if (!timer->running) return;
    timer->running = false;
    timer->callBack = {};
    S().deleteListNoCallback.push_back(id);
}

void TimerMgr::ClearAllTimer()
{
    Debug::Log("TimerMgr", "清除所有计时器（全部加入删除列表且不触发结束事件）");
    S().deleteListNoCallback.clear();
    S().usingTimerDic.Clear();
}

int64_t TimerMgr::GetRemainTimeToLong(int32_t id)
{
    if (const TimerData* timer = S().usingTimerDic.Find(id)) return timer->endTimestamp - S().serverTimestamp;
    Debug::LogError("计时器已经结束，还在获取剩余时间");
    return 0;
}

float TimerMgr::GetRemainTimeToFloat(int32_t id) { return float(GetRemainTimeToLong(id)) / 1000; }

int32_t TimerMgr::GetRemainTimeToInt(int32_t id) { return int32_t(GetRemainTimeToLong(id) / 1000); }

int64_t TimerMgr::GetPastTime(int32_t id)
{
    const TimerData* timer = S().usingTimerDic.Find(id);
    return timer ? S().serverTimestamp - timer->startTimestamp : 0;
}

void TimerMgr::Reset(int32_t id)
{
    if (TimerData* timer = FindRunning(id)) Restart(*timer);
}

void TimerMgr::AppendTime(int32_t id, float seconds)
{
    if (TimerData* timer = FindRunning(id)) IncreaseTime(*timer, seconds);
}

void TimerMgr::DecreaseTime(int32_t id, float seconds)
{
    TimerData* timer = FindRunning(id);
    if (!timer) return Debug::LogError("已经计时结束，不能减少计时");
    IncreaseTime(*timer, -seconds);
}

void TimerMgr::TimerPause(int32_t id)
{
    if (TimerData* timer = FindRunning(id)) timer->pause = true;
}

void TimerMgr::TimerContinue(int32_t id)
{
    if (TimerData* timer = FindRunning(id)) timer->pause = false;
}

bool TimerMgr::TimerIsPause(int32_t id)
{
    if (const TimerData* timer = S().usingTimerDic.Find(id)) return timer->pause;
    Debug::LogError("未发现该计时器");
    return false;
}

void TimerMgr::FollowGame(int32_t id)
{
    if (TimerData* timer = FindRunning(id)) timer->followsGame = true;
}

void TimerMgr::Pause()
{
    if (S().pauses++ == 0) S().pausedRealtime = Time::RealTime();
}

void TimerMgr::Resume()
{
    State& s = S();
    if (s.pauses == 0 || --s.pauses > 0) return;
    Debug::Log("TimerMgr", engine::Format("TimerMgr 被暂停了：{0}秒", Time::RealTime() - s.pausedRealtime));
}

bool TimerMgr::IsPaused() { return S().pauses > 0; }

// ---- the clock

void TimerMgr::SetMillisecond(int64_t time)
{
    int64_t& now = S().serverTimestamp;
    Debug::Log("TimerMgr", engine::Format("本地计算的时间戳：{0},服务器时间戳：{1},误差：{2}", now, time, time - now));
    now = time;
}

int64_t TimerMgr::GetMillisecond() { return S().serverTimestamp; }

int64_t TimerMgr::GetSeconds() { return S().serverTimestamp / 1000; }

engine::Date TimerMgr::GetDateTime() { return engine::DateOf(S().serverTimestamp, Time::ZoneMinutes()); }

engine::Date TimerMgr::GetDateTime(int64_t seconds)
{
    return engine::DateOf(seconds * 1000, Time::ZoneMinutes(seconds * 1000));
}

int64_t TimerMgr::GetTime(const engine::Date& date) { return engine::MillisecondsOf(date, Time::ZoneMinutes()) / 1000; }

engine::Date TimerMgr::GetServerDateTime() { return engine::DateOf(S().serverTimestamp); }

engine::Date TimerMgr::ConvertUTCTimestampToDateTime(int64_t seconds) { return engine::DateOf(seconds * 1000); }

int64_t TimerMgr::ConverDateTimeToTimestamp(const engine::Date& date) { return engine::MillisecondsOf(date) / 1000; }

std::string TimerMgr::GetTimeString(int64_t seconds)
{
    constexpr int32_t underAMinuteAgo = 26800003, minutesAgo = 26800004, halfAnHourAgo = 26800005, hoursAgo = 26800006,
                      daysAgo = 26800007;
    if (seconds == 0) return L10NMgr::GetText(Words::JustNow);
    int64_t ago = GetSeconds() - seconds;
    if (ago >= 86400) return L10NMgr::GetText(daysAgo, ago / 86400);
    if (ago >= 3600) return L10NMgr::GetText(hoursAgo, ago / 3600);
    if (ago >= 1800) return L10NMgr::GetText(halfAnHourAgo);
    if (ago >= 60) return L10NMgr::GetText(minutesAgo, ago / 60);
    return L10NMgr::GetText(underAMinuteAgo);
}
