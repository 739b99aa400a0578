#include "engine/core/Routine.h"

#include <algorithm>
#include <memory>
#include <vector>

#include "engine/core/Game.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"

namespace engine {

// One started routine with the inner routines that it waits for. Step resumes them in a loop instead of letting them
// resume one another, so a long chain takes no stack, and a coroutine is only destroyed while none of them runs.
class RoutineRun {
public:
    enum class Wait { None, NextFrame, EndOfFrame, GameTime, RealTime, Until };

    RoutineRun(uint64_t id, const Owner* owner, Routine routine) : id(id), life(owner) { Call(std::move(routine)); }
    ~RoutineRun()
    {
        while (!calls.empty()) calls.pop_back();  // innermost first: it may still use what the outer ones hold
    }

    void Call(Routine routine)
    {
        routine.handle.promise().run = this;
        calls.push_back(std::move(routine));
    }

    bool Over() const { return stopped || calls.empty() || !life.Lasts(); }

    // Whether the wait is over, so that Routines::Step may resume the routine. Never twice in the same frame.
    bool Due()
    {
        if (Over() || lastFrame == Time::FrameCount()) return false;
        switch (wait) {
            case Wait::GameTime:
                return Time::GameTime() >= until - Time::nearly;
            case Wait::RealTime:
                return Time::RealTime() >= until - Time::nearly;
            case Wait::Until:
                return IsDone();
            case Wait::EndOfFrame:
                return false;
            default:
                return true;
        }
    }

    // Runs to the next wait.
    void Step()
    {
        lastFrame = Time::FrameCount();
        wait = Wait::None;
        while (wait == Wait::None && !Over()) {
            Routine::Handle present = calls.back().handle;
            present.resume();
            if (!present.done()) continue;  // it waits, or has called an inner routine, which is resumed next
            error = present.promise().error;
            calls.pop_back();
        }
        if (error) Guard("in a routine", [&] { std::rethrow_exception(std::exchange(error, {})); });
    }

    const uint64_t id;
    const Life life;
    Wait wait = Wait::None;
    double until = 0;
    std::function<bool()> done;
    std::exception_ptr error;  // the exception that ended an inner routine, until the outer one receives it
    bool stopped = false;

private:
    // Checks the condition of an Until. An exception in it stops the routine.
    bool IsDone()
    {
        bool answer = false;
        if (!Guard("in the condition that a routine waits for", [&] { answer = done(); })) stopped = true;
        return answer;
    }

    std::vector<Routine> calls;  // the innermost last
    int64_t lastFrame = 0;
};

namespace {

using Wait = RoutineRun::Wait;

struct State {
    std::vector<std::unique_ptr<RoutineRun>> runs;  // sorted by id
    uint64_t lastId = 0;

    RoutineRun* Find(uint64_t id) const
    {
        auto at = std::lower_bound(runs.begin(), runs.end(), id, [](auto& run, uint64_t id) { return run->id < id; });
        return at != runs.end() && (*at)->id == id && !(*at)->Over() ? at->get() : nullptr;
    }

    // Steps the routines for which `due` is true. Those that start meanwhile join the end of the list and are left out.
    template <class F>
    void StepThose(F due)
    {
        for (size_t i = 0, count = runs.size(); i < count; i++) {
            RoutineRun& run = *runs[i];
            if (due(run)) run.Step();
        }
        // Ended routines leave the list before they are destroyed, because the destructors of their variables may use
        // the list.
        std::vector<std::unique_ptr<RoutineRun>> ended;
        for (auto& run : runs) {
            if (run->Over()) ended.push_back(std::move(run));
        }
        if (!ended.empty()) std::erase(runs, nullptr);
    }
};
PerGame<State, Ends::First> S;

}  // namespace

std::suspend_always Routine::promise_type::await_transform(NextFrame)
{
    run->wait = Wait::NextFrame;
    return {};
}

std::suspend_always Routine::promise_type::await_transform(EndOfFrame)
{
    run->wait = Wait::EndOfFrame;
    return {};
}

std::suspend_always Routine::promise_type::await_transform(Seconds wait)
{
    run->wait = Wait::GameTime;
    run->until = Time::GameTime() + wait.seconds;
    return {};
}

std::suspend_always Routine::promise_type::await_transform(RealSeconds wait)
{
    run->wait = Wait::RealTime;
    run->until = Time::RealTime() + wait.seconds;
    return {};
}

std::suspend_always Routine::promise_type::await_transform(Until wait)
{
    run->wait = Wait::Until;
    run->done = std::move(wait.done);
    return {};
}

Routine::promise_type::Inner Routine::promise_type::await_transform(Routine&& inner)
{
    run->Call(std::move(inner));
    return {{}, *run};
}

void Routine::promise_type::Inner::await_resume() const
{
    if (run.error) std::rethrow_exception(std::exchange(run.error, {}));
}

void RoutineHandle::Stop()
{
    if (RoutineRun* run = S().Find(id)) run->stopped = true;
}

bool RoutineHandle::Running() const { return S().Find(id) != nullptr; }

RoutineHandle Routines::Run(const Owner* owner, Routine routine)
{
    RoutineHandle handle;
    handle.id = ++S().lastId;
    S().runs.push_back(std::make_unique<RoutineRun>(handle.id, owner, std::move(routine)));
    S().runs.back()->Step();
    return handle;
}

void Routines::StopAll(const Owner* owner)
{
    for (auto& run : S().runs) {
        if (run->life == Life(owner)) run->stopped = true;
    }
}

void Routines::Step()
{
    S().StepThose([](RoutineRun& run) { return run.Due(); });
}

void Routines::StepEndOfFrame()
{
    S().StepThose([](RoutineRun& run) { return run.wait == Wait::EndOfFrame && !run.Over(); });
}

size_t Routines::Count()
{
    return size_t(std::ranges::count_if(S().runs, [](auto& run) { return !run->Over(); }));
}

}  // namespace engine
