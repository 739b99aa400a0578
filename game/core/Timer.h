#pragma once
#include <cstdint>
#include <functional>

// The handle of a delayed action, by which it can be removed.
struct DelayAction {
    uint64_t id = 0;
};

// Runs an action once, after some seconds and in the next frame at the earliest. Unlike the timers of TimerMgr, delays
// go on while those are paused.
class Timer {
public:
    // The seconds count on the server's clock, which an answer of the server may move, or else on the game's own.
    static DelayAction AddDelayFunc(float seconds, std::function<void()> action, bool onServerClock = true);
    static void Remove(DelayAction action);  // does nothing once the action has run

    static void Update();  // TimerMgr calls it
};
