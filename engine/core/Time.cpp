#include "engine/core/Time.h"

#include <algorithm>
#include <atomic>
#include <chrono>
#include <cmath>
#include <ctime>

#include "engine/core/Game.h"
#include "engine/core/Hold.h"

namespace engine {
namespace {

constexpr double longestMeasuredDelta = 1.0 / 3;

struct State {
    double game = 0;
    float delta = 0;

    float realDelta = 0;
    int64_t frames = 0;
    int captureRate = 0;

    // Atomic, because other threads read them for the time of a log line.
    // Real time counts whole nanoseconds, so that thirty frames of 33 or 34 ms make exactly one second.
    std::atomic<int64_t> real = 0;
    std::atomic<int64_t> began = 0;  // when the current frame began, in ns of the steady clock; 0 unless measured
    std::atomic<bool> localSet = false;
    std::atomic<int64_t> localAtStart = 0;
    std::atomic<int32_t> zone = 0;

    Holds<float> scales;
};
PerGame<State> S;

template <class Clock>
int64_t Now()
{
    return std::chrono::duration_cast<std::chrono::nanoseconds>(Clock::now().time_since_epoch()).count();
}

int32_t ZoneOfDevice(std::time_t at)
{
    std::tm local{};
    tzset();  // localtime_r alone would keep the time zone in which the program was started
    localtime_r(&at, &local);
    return int32_t(local.tm_gmtoff / 60);
}

void Advance(State& s, int64_t nanoseconds, double longestDelta)
{
    double seconds = double(nanoseconds) / 1e9;
    s.frames++;
    s.real += nanoseconds;
    s.realDelta = float(seconds);
    double scale = TimeScale::Now();
    double scaled = s.captureRate > 0 ? scale / s.captureRate : std::min(seconds * scale, longestDelta);
    s.game += scaled;
    s.delta = float(scaled);
}

}  // namespace

double Time::GameTime() { return S().game; }
float Time::Delta() { return S().delta; }
double Time::RealTime() { return double(S().real) / 1e9; }
float Time::RealDelta() { return S().realDelta; }
int64_t Time::FrameCount() { return S().frames; }

int64_t Time::Milliseconds()
{
    const State& s = S();
    int64_t sinceFrameBegan = s.began ? Now<std::chrono::steady_clock>() - s.began : 0;
    return (s.real + sinceFrameBegan) / 1'000'000;
}

int32_t Time::Ticks() { return int32_t(uint32_t(Milliseconds())); }

int64_t Time::LocalMilliseconds()
{
    return S().localSet ? S().localAtStart + Milliseconds() : Now<std::chrono::system_clock>() / 1'000'000;
}

int32_t Time::ZoneMinutes(int64_t atMilliseconds)
{
    return S().localSet ? S().zone.load() : ZoneOfDevice(std::time_t(atMilliseconds / 1000));
}

void Time::SetLocal(int64_t milliseconds, int32_t zoneMinutes)
{
    S().localSet = true;
    S().localAtStart = milliseconds - Milliseconds();
    S().zone = zoneMinutes;
}

void Time::CaptureRate(int framesPerSecond) { S().captureRate = framesPerSecond; }

void Time::BeginMeasuredFrame()
{
    State& s = S();
    int64_t now = Now<std::chrono::steady_clock>();
    Advance(s, s.began ? now - s.began : 0, longestMeasuredDelta);
    s.began = now;
}

void Time::BeginFrame(double seconds)
{
    State& s = S();
    // From now on, LocalMilliseconds advances with the frames and not with the device's clock.
    if (!s.localSet) SetLocal(LocalMilliseconds(), ZoneMinutes());
    s.began = 0;
    Advance(s, std::llround(seconds * 1e9), HUGE_VAL);
}

uint32_t TimeScale::Hold(const Owner* owner, float factor) { return S().scales.Add(owner, factor); }

void TimeScale::Release(uint32_t hold) { S().scales.Release(hold); }

float TimeScale::Now()
{
    float product = 1;
    S().scales.Each([&](float factor) { product *= factor; });
    return product;
}

}  // namespace engine
