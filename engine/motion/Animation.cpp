#include "engine/motion/Animation.h"

#include <cmath>

#include "engine/core/Log.h"
#include "engine/core/Time.h"

namespace engine {

using State = Animation::Element::State;

bool Animation::LineHasTarget() const
{
    bool lost = false;
    for (const Element& e : line) {
        if (!e.play || (!e.play->IsSequence() && e.play->target == Life())) continue;
        if (e.play->HasTarget()) return true;
        lost = true;
    }
    return !lost;
}

Animation::Calls& Animation::Called()
{
    if (!calls) calls = std::make_unique<Calls>();
    return *calls;
}

void Animation::Raise(Event<> Calls::*event)
{
    if (!calls) return;
    Guard("a tween's callback", [&] { (calls.get()->*event).Raise(); });
}

Animation::Moment Animation::When(double elapsed) const
{
    if (passes == 1) return {0, elapsed > duration - Time::nearly ? duration : std::max(elapsed, 0.0)};
    const int last = passes < 0 ? INT32_MAX : passes - 1;
    if (duration <= Time::nearly) return {passes < 0 ? 0 : last, duration};
    const int number = int(std::min<double>(last, std::floor((elapsed + Time::nearly) / duration)));
    const double at = elapsed - number * duration;
    return {number, at > duration - Time::nearly ? duration : std::max(at, 0.0)};
}

double Animation::InPass() const { return begun ? When(std::max(time - delay, 0.0)).at : 0; }

void Animation::Measure()
{
    if (!bySpeed) return;
    bySpeed = false;
    duration = duration > 0 ? motion->Distance() / duration : 0;
}

void Animation::Advance(double seconds)
{
    time += seconds;
    const double elapsed = time - delay;
    if (elapsed < -Time::nearly) return;
    // Fast path for the usual case: a tween in the middle of its only pass, without callbacks or curve.
    if (begun && passes == 1 && motion && !calls && !curve && elapsed < duration - Time::nearly) {
        Guard("a tween's step", [&] { motion->Show(Eased(ease, elapsed / duration)); });
        return;
    }
    const uint32_t thisRun = runNumber;
    if (!begun) {
        Begin();
        if (runNumber != thisRun || !HasTarget()) return;
    }
    const double total = duration > Time::nearly ? Total() : 0;
    const bool over = elapsed >= total - Time::nearly;
    Show(over ? total : std::max(elapsed, 0.0));
    if (runNumber != thisRun) return;
    Raise(&Calls::update);
    if (runNumber == thisRun && over) Complete();
}

void Animation::Finish()
{
    if (ended || ending) return;
    if (!HasTarget()) return End();
    ending = true;
    const uint32_t thisRun = runNumber;
    if (!begun) Begin();
    if (runNumber != thisRun || !HasTarget()) return;
    if (passes < 0) passes = When(std::max(time - delay, 0.0)).pass + 1;
    time = delay + Total();
    Show(Total());
    if (runNumber != thisRun) return;
    Raise(&Calls::update);
    if (runNumber == thisRun) Complete();
}

void Animation::Complete()
{
    ending = true;
    const uint32_t thisRun = runNumber;
    Raise(&Calls::complete);
    if (runNumber == thisRun) End();
}

void Animation::End()
{
    if (ended) return;
    ended = true;
    ++runNumber;
    for (Element& e : line) {
        if (e.play) e.play->End();
    }
    Raise(&Calls::ended);
}

void Animation::Restart()
{
    time = 0;
    frame = Time::FrameCount();
    paused = begun = ending = false;
    Rewind(false);
}

void Animation::Begin()
{
    begun = true;
    if (IsSequence()) {
        EnterPass(0, false);
    } else if (!startKnown) {
        startKnown = true;
        Guard("a tween's start", [&] { motion->Begin(); });
        Measure();
    }
    Raise(&Calls::start);
}

void Animation::Show(double elapsed)
{
    if (IsSequence()) return ShowLine(elapsed);
    const auto [number, at] = When(backwards ? Total() - elapsed : elapsed);
    double part = duration > Time::nearly ? at / duration : backwards ? 0 : 1;
    if (loop == Loop::BackAndForth && number % 2 == 1) part = 1 - part;
    const double before = shift + (loop == Loop::Incremental ? number : 0);
    Guard("a tween's step", [&] { motion->Show(before + Shaped(part)); });
}

// ---- sequences. A pass that runs back plays the same elements in reverse: the one that ended last starts first.

bool Animation::RunsBack() const
{
    const int number = backwards ? passes - 1 - pass : pass;
    return backwards != (loop == Loop::BackAndForth && number % 2 == 1);
}

double Animation::StartOf(const Element& e) const
{
    if (!RunsBack()) return e.start;
    return duration - e.start - (e.play ? e.play->Total() : 0);
}

double Animation::EndOf(const Element& e) const { return StartOf(e) + (e.play ? e.play->Total() : 0); }

void Animation::ShowLine(double elapsed)
{
    const uint32_t thisRun = runNumber;
    const auto [number, at] = When(elapsed);
    while (pass < number) {
        Reach(duration);
        if (runNumber != thisRun) return;
        EnterPass(pass + 1, loop != Loop::BackAndForth);
        if (runNumber != thisRun) return;
    }
    Reach(pass > number ? 0 : at);
}

// Plays the current pass up to the time `at`. Starts and ends the elements on the way, each at its own time.
void Animation::Reach(double at)
{
    double to = at;
    if (at < duration && (curve || ease != Ease::Linear)) {
        const double part = at / duration;
        to = std::clamp(duration * (RunsBack() ? 1 - Shaped(1 - part) : Shaped(part)), 0.0, duration);
    }
    const uint32_t thisRun = runNumber;
    for (;;) {
        double next = std::numeric_limits<double>::infinity();
        for (const Element& e : line) {
            if (e.state != State::Over) next = std::min(next, e.state == State::Waits ? StartOf(e) : EndOf(e));
        }
        if (next > to + Time::nearly) break;
        Pass(std::min(next, to));
        if (runNumber != thisRun) return;
    }

    // With an ease like Back, the sequence runs backwards for a while. Then elements that have ended are updated again,
    // the last one first.
    const bool back = to < reached;
    reached = to;
    for (size_t i = 0; i < line.size(); i++) {
        Element& e = InOrder(i, back);
        if (e.state == State::Waits || (e.state == State::Over && !back)) continue;
        if (ShowElement(e, to) || e.state == State::Plays) e.play->Raise(&Calls::update);
        if (runNumber != thisRun) return;
    }
}

// Starts and ends the elements that are due at this time of the pass.
void Animation::Pass(double moment)
{
    const uint32_t thisRun = runNumber;
    const bool back = RunsBack();
    // An element that starts now reads its target's current value, so the running elements are updated first.
    for (size_t i = 0; i < line.size(); i++) {
        Element& e = InOrder(i, back);
        if (e.state == State::Plays) ShowElement(e, moment);
        if (runNumber != thisRun) return;
    }
    for (size_t i = 0; i < line.size(); i++) {
        Element& e = InOrder(i, back);
        if (e.state == State::Waits && StartOf(e) <= moment + Time::nearly) {
            if (e.play && e.play->HasTarget()) {
                e.state = State::Plays;
                e.play->backwards = back;
                e.play->Begin();
            } else {
                e.state = State::Over;
                if (e.play) e.play->End();
                if (e.call) Guard("a sequence's callback", e.call);
            }
            if (runNumber != thisRun) return;
        }
        if (e.state == State::Plays && EndOf(e) <= moment + Time::nearly) {
            e.state = State::Over;
            ShowElement(e, duration + 1);
            if (runNumber == thisRun) e.play->Raise(&Calls::update);
            if (runNumber == thisRun) e.play->Raise(&Calls::complete);
            if (runNumber != thisRun) return;
        }
    }
}

bool Animation::ShowElement(Element& e, double at)
{
    if (!e.play) return false;
    if (!e.play->HasTarget()) {
        e.state = State::Over;
        e.play->End();
        return false;
    }
    const double elapsed = std::clamp(at - StartOf(e), 0.0, e.play->Total());
    if (elapsed == e.shown) return false;
    e.shown = e.play->time = elapsed;
    e.play->Show(elapsed);
    return true;
}

void Animation::EnterPass(int number, bool rewind)
{
    pass = number;
    reached = 0;
    const bool back = RunsBack();
    for (size_t i = 0; i < line.size(); i++) {
        Element& e = InOrder(i, !back);
        e.state = State::Waits;
        e.shown = -1;
        if (!e.play) continue;
        e.play->shift = loop == Loop::Incremental ? number : 0;
        if (rewind) e.play->Rewind(back);
    }
}

// Sets all targets to their values at the beginning of the pass. Calls no callbacks.
void Animation::Rewind(bool back)
{
    ++runNumber;
    backwards = back;
    if (IsSequence()) {
        EnterPass(0, true);
    } else if (startKnown && HasTarget()) {
        Show(0);
    }
}

}  // namespace engine
