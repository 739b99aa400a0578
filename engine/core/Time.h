#pragma once
#include <cstdint>

#include "engine/core/Owner.h"

namespace engine {

// The clocks of the running game. Game time follows the time scale, real time does not; both advance once a frame.
// Sums are double, one frame's share is float. Tests set each of them.
class Time {
public:
    static double GameTime();
    static float Delta();
    static double RealTime();
    static float RealDelta();
    static int64_t FrameCount();

    // Monotonic. It runs on within a measured frame, so it also measures how long a piece of work takes.
    static int64_t Milliseconds();
    static int32_t Ticks();  // the same, in 32 bits that wrap

    // The device's own clock and zone, which its user may set: ms since 1970, and minutes east of UTC, which change
    // twice a year in some countries. On any thread.
    static int64_t LocalMilliseconds();
    static int32_t ZoneMinutes(int64_t atMilliseconds = LocalMilliseconds());
    static void SetLocal(int64_t milliseconds, int32_t zoneMinutes);

    // From now on game time takes each frame as exactly 1/n s, however long it lasts; 0 ends it.
    static void CaptureRate(int framesPerSecond);

    // Begins the next frame. Measured: from the machine's clock, game time growing by at most 1/3 s; given: taken
    // whole.
    static void BeginMeasuredFrame();
    static void BeginFrame(double seconds);

    // What a wait may lack and still count as over: sums of frames miss round numbers by a hair.
    static constexpr double nearly = 1e-6;
};

// How fast game time runs: the product of all that is asked for at the moment, 1 without any.
class TimeScale {
public:
    // Counts until it is let go by its number or the owner's life ends.
    static uint32_t Hold(const Owner* owner, float factor);
    static void Release(uint32_t hold);
    static float Now();
};

}  // namespace engine
