#pragma once
#include <cstdint>

#include "engine/core/Owner.h"

namespace engine {

// The clocks of the running game, in seconds unless a name says otherwise. Game time follows the time scale, real time
// does not; both advance once a frame. GameTime and RealTime count from the start of the game, Delta and RealDelta are
// the length of the current frame. Tests set each clock.
class Time {
public:
    static double GameTime();
    static float Delta();
    static double RealTime();
    static float RealDelta();
    static int64_t FrameCount();

    // A monotonic clock. In a measured frame it runs on during the frame, so it can measure how long a piece of work
    // takes.
    static int64_t Milliseconds();
    static int32_t Ticks();  // Milliseconds() in 32 bits, which wrap around

    // The device's own clock and time zone, which its user may set: milliseconds since 1970, and minutes east of UTC,
    // which change twice a year in some countries. Any thread may call these two.
    static int64_t LocalMilliseconds();
    static int32_t ZoneMinutes(int64_t atMilliseconds = LocalMilliseconds());
    // Replaces the device's clock and time zone for the running game. The clock goes on from the given time.
    static void SetLocal(int64_t milliseconds, int32_t zoneMinutes);

    // From now on every frame counts for game time as exactly 1 / framesPerSecond, however long it takes; 0 ends this.
    static void CaptureRate(int framesPerSecond);

    // Each begins the next frame. A measured frame takes its length from the machine's clock, but advances game time by
    // at most 1/3 s. A given length counts in full.
    static void BeginMeasuredFrame();
    static void BeginFrame(double seconds);

    // A wait counts as over when no more than these seconds are left, because a sum of frame lengths is not exact.
    static constexpr double nearly = 1e-6;
};

// How fast game time runs: the product of all factors that are held at the moment, 1 without any.
class TimeScale {
public:
    // The factor counts until its returned id is passed to Release or the owner's life ends.
    static uint32_t Hold(const Owner* owner, float factor);
    static void Release(uint32_t hold);
    static float Now();
};

}  // namespace engine
