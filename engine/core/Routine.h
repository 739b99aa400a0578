#pragma once
#include <coroutine>
#include <exception>
#include <functional>
#include <memory>

#include "engine/core/Owner.h"

namespace engine {

// A piece of work that lasts longer than a frame, written as one function that waits with co_await:
//     engine::Routine Panel::Reveal(Card card) { co_await Seconds(0.2f); Turn(card); co_await NextFrame(); }
// Start it by its owner, Run(Reveal(card)). It takes at most one step a frame. Write it as a named function with
// parameters by value, and give lambdas and brace-built values a line of their own before the co_await that uses them.
class Routine {
public:
    struct promise_type;
    using Handle = std::coroutine_handle<promise_type>;

    explicit Routine(Handle handle) : handle(handle) {}
    Routine(Routine&& other) noexcept : handle(std::exchange(other.handle, {})) {}
    ~Routine();

    // Another routine can wait for this one; it goes on in the very step in which this one ends.
    struct Wait;
    Wait operator co_await() &&;

private:
    friend class Routines;
    Handle handle;
};

// Names a running routine. It may be kept for as long as one likes; once the routine has ended it does nothing.
class RoutineHandle {
public:
    void Stop();
    bool Running() const;

private:
    friend class Routines;
    uint64_t id = 0;
};

// What a routine can wait for, besides another routine.
struct NextFrame {};
struct EndOfFrame {};
struct Seconds {  // of game time
    float seconds;
};
struct RealSeconds {
    float seconds;
};
struct Until {  // asked once a frame: a request that ends, an animation that settles
    std::function<bool()> done;
};

// All running routines; the frame steps them.
class Routines {
public:
    static RoutineHandle Run(const Owner* owner, Routine routine);
    static void StopAll(const Owner* owner);
    static void Step();
    static void StepEndOfFrame();
    static void DropAll();
    static size_t Count();

private:
    friend class RoutineHandle;
};

}  // namespace engine
