#pragma once
#include <functional>

#include "engine/core/Owner.h"

// The countdown of one of an object's jobs, on the server's clock. It stands still while the game does. It can also be
// paused, and then goes on with the time that was left.
class JobTimer : public engine::Owner {
public:
    explicit JobTimer(std::function<void()> ended) : ended(std::move(ended)) {}

    void Start(float seconds);
    void Stop();
    void Pause();
    void Resume();
    void Note();  // keeps the time left, for a save that is written after all timers were closed

    bool IsOpen() const;
    float TimeLeft() const;       // seconds
    int32_t SecondsLeft() const;  // rounded up

private:
    void Open(float seconds);

    std::function<void()> ended;
    int32_t id = 0;
    float paused = 0, noted = 0;
};
