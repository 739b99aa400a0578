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
struct Until {  // `done` is asked once a frame, for example whether a request has ended
    explicit Until(std::function<bool()> done) : done(std::move(done)) {}
    std::function<bool()> done;
};

class RoutineRun;

// A piece of work that lasts longer than a frame: a coroutine, which waits with co_await.
//     engine::Routine Panel::Reveal(Card card) { co_await Seconds(0.2f); Turn(card); co_await NextFrame(); }
// Its owner starts it with Run(Reveal(card)). It goes on at most once a frame, and once more at the end of the frame if
// it waits for EndOfFrame. Write a routine as a named function that takes its parameters by value: references and the
// captures of a lambda may be gone when the routine goes on.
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

// Refers to a started routine. It may be kept after the routine has ended; Stop does nothing then.
class RoutineHandle {
public:
    void Stop();
    bool Running() const;

private:
    friend class Routines;
    uint64_t id = 0;
};

// All running routines. GameLoop calls Step and StepEndOfFrame in every frame.
class Routines {
public:
    static RoutineHandle Run(const Owner* owner, Routine routine);
    // Ends all routines that the owner has started in its current life. A routine that is running at this moment still
    // goes on to its next wait.
    static void StopAll(const Owner* owner);
    static void Step();
    static void StepEndOfFrame();
    static size_t Count();
};

// What the compiler needs to make a coroutine of a routine: how it begins and ends, and what each co_await does.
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

    // Waits for an inner routine. The outer one goes on in the same step in which the inner one ends, and receives the
    // exception that ended it, if any.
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
