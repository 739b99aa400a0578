#pragma once
#include <coroutine>
#include <exception>
#include <functional>

#include "engine/core/Owner.h"

namespace engine {

// What a routine can wait for, besides another routine.
struct NextFrame {};
struct EndOfFrame {};
struct Seconds {  // of game time
    explicit Seconds(double seconds) : seconds(seconds) {}
    double seconds;
};
struct RealSeconds {
    explicit RealSeconds(double seconds) : seconds(seconds) {}
    double seconds;
};
struct Until {  // asked once a frame: a request that ends, an animation that settles
    explicit Until(std::function<bool()> done) : done(std::move(done)) {}
    std::function<bool()> done;
};

class RoutineRun;

// A piece of work that lasts longer than a frame, written as one function that waits with co_await:
//     engine::Routine Panel::Reveal(Card card) { co_await Seconds(0.2f); Turn(card); co_await NextFrame(); }
// Start it by its owner, Run(Reveal(card)). It takes at most one step a frame. Write it as a named function with
// parameters by value.
class Routine {
public:
    class promise_type;
    using Handle = std::coroutine_handle<promise_type>;

    explicit Routine(Handle handle) : handle(handle) {}
    Routine(Routine&& other) noexcept : handle(std::exchange(other.handle, {})) {}
    Routine& operator=(Routine other) noexcept
    {
        std::swap(handle, other.handle);
        return *this;
    }
    ~Routine()
    {
        if (handle) handle.destroy();
    }

private:
    friend class RoutineRun;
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

// All running routines; the frame steps them.
class Routines {
public:
    static RoutineHandle Run(const Owner* owner, Routine routine);
    // Ends what runs in this owner's name. Like every end, it comes at the routine's next wait, not in the middle.
    static void StopAll(const Owner* owner);
    static void Step();
    static void StepEndOfFrame();
    static size_t Count();
};

// What the compiler asks of a routine: how it begins and ends, and what each co_await in it means.
class Routine::promise_type {
public:
    Routine get_return_object() { return Routine(Handle::from_promise(*this)); }
    std::suspend_always initial_suspend() noexcept { return {}; }
    std::suspend_always final_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception() { error = std::current_exception(); }

    std::suspend_always await_transform(NextFrame);
    std::suspend_always await_transform(EndOfFrame);
    std::suspend_always await_transform(Seconds wait);
    std::suspend_always await_transform(RealSeconds wait);
    std::suspend_always await_transform(Until wait);

    // Goes on in the very step in which the inner one ends, with the exception that ended it, if any.
    struct Inner : std::suspend_always {
        RoutineRun& run;
        void await_resume() const;
    };
    Inner await_transform(Routine&& inner);

private:
    friend class RoutineRun;
    RoutineRun* run = nullptr;
    std::exception_ptr error;
};

}  // namespace engine
