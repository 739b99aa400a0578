#pragma once
#include <cstdint>
#include <functional>

// Names one action that waits for its time.
struct DelayAction {
    uint64_t id = 0;
};

// Short delays: an action that runs once, some seconds of the server's clock from now. It runs also while timers are
// paused, and in the next frame at the earliest.
class Timer {
public:
    static DelayAction AddDelayFunc(float seconds, std::function<void()> action);
    static void Remove(DelayAction action);  // nothing happens when it has run

    static void Update();  // TimerMgr calls it
};
