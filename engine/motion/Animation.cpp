#include "engine/motion/Animation.h"

#include <cmath>

#include "engine/core/Log.h"
#include "engine/core/Time.h"

namespace engine {

using State = Animation::Element::State;

bool Animation::AnyTargetLeft() const
{
    bool lost = false;
    for (const Element& e : elements) {
        const bool needsTarget = e.animation && (e.animation->IsSequence() || e.animation->target != Life());
        if (!needsTarget) continue;
        if (e.animation->HasTarget()) return true;
        lost = true;
    }
    return !lost;
}

Animation::Callbacks& Animation::GetCallbacks()
{
    if (!callbacks) callbacks = std::make_unique<Callbacks>();
    return *callbacks;
}

void Animation::Raise(Event<> Callbacks::* event)
{
    if (!callbacks) return;
    Guard("a tween's callback", [&] { (callbacks.get()->*event).Raise(); });
}

Animation::Moment Animation::MomentAt(double elapsed) const
{
    if (passes == 1) return {0, elapsed > duration - Time::nearly ? duration : std::max(elapsed, 0.0)};
    const int lastPass = passes < 0 ? INT32_MAX : passes - 1;
    if (duration <= Time::nearly) return {passes < 0 ? 0 : lastPass, duration};
    const int passNumber = int(std::min<double>(lastPass, std::floor((elapsed + Time::nearly) / duration)));
    const double at = elapsed - passNumber * duration;
    return {passNumber, at > duration - Time::nearly ? duration : std::max(at, 0.0)};
}

double Animation::TimeInPass() const { return begun ? MomentAt(std::max(time - delay, 0.0)).at : 0; }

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
    if (begun && passes == 1 && motion && !callbacks && !curve && elapsed < duration - Time::nearly) {
        Guard("a tween's step", [&] { motion->Show(Eased(ease, elapsed / duration)); });
        return;
    }
    const uint32_t thisRun = runNumber;
    if (!begun) {
        Begin();
        if (runNumber != thisRun || !HasTarget()) return;
    }
    const double total = duration > Time::nearly ? Total() : 0;  // an endless loop of no length is over at once
    const bool over = elapsed >= total - Time::nearly;
    Show(over ? total : std::max(elapsed, 0.0));
    if (runNumber != thisRun) return;
    Raise(&Callbacks::update);
    if (runNumber == thisRun && over) Complete();
}

void Animation::Finish()
{
    if (ended || finishing) return;
    if (!HasTarget()) return End();
    finishing = true;
    const uint32_t thisRun = runNumber;
    if (!begun) Begin();
    if (runNumber != thisRun || !HasTarget()) return;
    if (passes < 0) passes = MomentAt(std::max(time - delay, 0.0)).pass + 1;  // the present pass becomes the last
    time = delay + Total();
    Show(Total());
    if (runNumber != thisRun) return;
    Raise(&Callbacks::update);
    if (runNumber == thisRun) Complete();
}

void Animation::Complete()
{
    finishing = true;
    const uint32_t thisRun = runNumber;
    Raise(&Callbacks::complete);
    if (runNumber == thisRun) End();
}

void Animation::End()
{
    if (ended) return;
    ended = true;
    ++runNumber;
    for (Element& e : elements) {
        if (e.animation) e.animation->End();
    }
    Raise(&Callbacks::ended);
}

void Animation::Restart()
{
    time = 0;
    frame = Time::FrameCount();
    paused = begun = finishing = false;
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
    Raise(&Callbacks::start);
}

void Animation::Show(double elapsed)
{
    if (IsSequence()) return ShowSequence(elapsed);
    const auto [passNumber, at] = MomentAt(backwards ? Total() - elapsed : elapsed);
    double part = duration > Time::nearly ? at / duration : backwards ? 0 : 1;
    if (loop == Loop::BackAndForth && passNumber % 2 == 1) part = 1 - part;
    const double before = shift + (loop == Loop::Incremental ? passNumber : 0);
    Guard("a tween's step", [&] { motion->Show(before + Shaped(part)); });
}

// ---- sequences. A pass that runs back plays the same elements in reverse: the one that ended last starts first.

bool Animation::RunsBack() const
{
    const int passNumber = backwards ? passes - 1 - pass : pass;
    return backwards != (loop == Loop::BackAndForth && passNumber % 2 == 1);
}

double Animation::StartOf(const Element& e) const
{
    if (!RunsBack()) return e.start;
    return duration - e.start - (e.animation ? e.animation->Total() : 0);
}

double Animation::EndOf(const Element& e) const { return StartOf(e) + (e.animation ? e.animation->Total() : 0); }

void Animation::ShowSequence(double elapsed)
{
    const uint32_t thisRun = runNumber;
    const auto [wantedPass, at] = MomentAt(elapsed);
    while (pass < wantedPass) {
        PlayUpTo(duration);
        if (runNumber != thisRun) return;
        EnterPass(pass + 1, loop != Loop::BackAndForth);
        if (runNumber != thisRun) return;
    }
    // An outer sequence whose ease goes backwards can ask for an earlier pass. This one returns only to the beginning
    // of its current pass.
    PlayUpTo(pass > wantedPass ? 0 : at);
}

// Plays the current pass up to the time `at`. Starts and ends the elements on the way, each at its own time.
void Animation::PlayUpTo(double at)
{
    double to = at;
    if (at < duration && (curve || ease != Ease::Linear)) {
        const double part = at / duration;
        to = std::clamp(duration * (RunsBack() ? 1 - Shaped(1 - part) : Shaped(part)), 0.0, duration);
    }
    const uint32_t thisRun = runNumber;
    for (;;) {
        double next = std::numeric_limits<double>::infinity();
        for (const Element& e : elements) {
            if (e.state != State::Over) next = std::min(next, e.state == State::Waits ? StartOf(e) : EndOf(e));
        }
        if (next > to + Time::nearly) break;
        StartAndEndElements(std::min(next, to));
        if (runNumber != thisRun) return;
    }

    // With an ease like Back, the sequence runs backwards for a while. Then elements that have ended are updated again,
    // the last one first.
    const bool back = to < reached;
    reached = to;
    for (size_t i = 0; i < elements.size(); i++) {
        Element& e = InOrder(i, back);
        if (e.state == State::Waits || (e.state == State::Over && !back)) continue;
        if (ShowElement(e, to) || e.state == State::Plays) e.animation->Raise(&Callbacks::update);
        if (runNumber != thisRun) return;
    }
}

// Starts and ends the elements that are due at this time of the pass.
void Animation::StartAndEndElements(double at)
{
    const uint32_t thisRun = runNumber;
    const bool back = RunsBack();
    // An element that starts now reads its target's current value, so the running elements are updated first.
    for (size_t i = 0; i < elements.size(); i++) {
        Element& e = InOrder(i, back);
        if (e.state == State::Plays) ShowElement(e, at);
        if (runNumber != thisRun) return;
    }
    for (size_t i = 0; i < elements.size(); i++) {
        Element& e = InOrder(i, back);
        if (e.state == State::Waits && StartOf(e) <= at + Time::nearly) {
            if (e.animation && e.animation->HasTarget()) {
                e.state = State::Plays;
                e.animation->backwards = back;
                e.animation->Begin();
            } else {
                e.state = State::Over;
                if (e.animation) e.animation->End();
                if (e.callback) Guard("a sequence's callback", e.callback);
            }
            if (runNumber != thisRun) return;
        }
        if (e.state == State::Plays && EndOf(e) <= at + Time::nearly) {
            e.state = State::Over;
            ShowElement(e, duration + 1);  // any time after its end counts as its end
            if (runNumber == thisRun) e.animation->Raise(&Callbacks::update);
            if (runNumber == thisRun) e.animation->Raise(&Callbacks::complete);
            if (runNumber != thisRun) return;
        }
    }
}

// Returns false if there was nothing new to show.
bool Animation::ShowElement(Element& e, double at)
{
    if (!e.animation) return false;
    if (!e.animation->HasTarget()) {
        e.state = State::Over;
        e.animation->End();
        return false;
    }
    const double elapsed = std::clamp(at - StartOf(e), 0.0, e.animation->Total());
    if (elapsed == e.shown) return false;
    e.shown = e.animation->time = elapsed;
    e.animation->Show(elapsed);
    return true;
}

void Animation::EnterPass(int newPass, bool rewind)
{
    pass = newPass;
    reached = 0;
    const bool back = RunsBack();
    // In reverse: if several elements change the same property, the first one's start value counts.
    for (size_t i = 0; i < elements.size(); i++) {
        Element& e = InOrder(i, !back);
        e.state = State::Waits;
        e.shown = -1;
        if (!e.animation) continue;
        e.animation->shift = loop == Loop::Incremental ? newPass : 0;
        if (rewind) e.animation->Rewind(back);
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
