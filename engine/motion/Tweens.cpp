#include "engine/motion/Tweens.h"

#include <deque>

#include "engine/core/Game.h"
#include "engine/core/Time.h"
#include "engine/motion/Animation.h"

namespace engine {

namespace {

struct State {
    std::deque<Animation> all;          // a deque, so that animations never move in memory; ended ones are reused
    std::vector<uint32_t> free;         // indices in `all`
    std::vector<Animation*> playing;    // in the order in which they were made
    double gameTime = 0, realTime = 0;  // the clocks when the animations were last advanced
};
PerGame<State, Ends::First> S;

// Not reset for a new game, so that a Tween from an old game never refers to an animation of the new one.
uint32_t lastNumber = 0;

void NoteClocks()
{
    S().gameTime = Time::GameTime();
    S().realTime = Time::RealTime();
}

void Free(Animation& one)
{
    for (Animation::Element& e : one.elements) {
        if (e.animation) Free(*e.animation);
    }
    const uint32_t index = one.index;
    one = Animation();
    S().free.push_back(index);
}

// Frees the animations that have ended. Also removes the elements of sequences from `playing`, because their sequence
// advances them.
void FreeEnded()
{
    std::vector<Animation*>& playing = S().playing;
    auto leaves = [](const Animation* one) { return one->inSequence || one->ended; };
    if (std::none_of(playing.begin(), playing.end(), leaves)) return;
    // Freeing a sequence also frees its elements, so they must leave `playing` before that.
    std::erase_if(playing, [](const Animation* one) { return one->inSequence; });
    std::erase_if(playing, [](Animation* one) {
        const bool ended = one->ended;
        if (ended) Free(*one);
        return ended;
    });
}

// Calls f with each animation that is not part of a sequence. Animations that are made meanwhile are left out.
template <class F>
void Each(F f)
{
    State& state = S();
    for (size_t i = 0, count = state.playing.size(); i < count; i++) {
        Animation* one = state.playing[i];
        if (!one->inSequence && !one->ended) f(*one);
    }
}

}  // namespace

Animation* Tween::Get() const
{
    if (number == 0 || index >= S().all.size()) return nullptr;
    Animation& one = S().all[index];
    return one.number == number && !one.ended ? &one : nullptr;
}

Tween Tweens::Make(const Owner* target, std::unique_ptr<Motion> motion, float seconds)
{
    State& state = S();
    if (state.playing.empty()) NoteClocks();  // so that earlier time does not count for the new animation
    if (state.free.empty()) {
        state.free.push_back(uint32_t(state.all.size()));
        state.all.emplace_back();
    }
    Animation& one = state.all[state.free.back()];
    one.index = state.free.back();
    state.free.pop_back();
    one.number = ++lastNumber;
    one.ease = motion ? Ease::OutQuad : Ease::Linear;
    one.motion = std::move(motion);
    one.target = Life(target);
    one.duration = std::max(seconds, 0.0f);
    one.frame = Time::FrameCount();
    state.playing.push_back(&one);
    return Tween(one);
}

void Tweens::Kill(const Owner* target, bool complete)
{
    const Life life(target);
    if (!target) return;
    Each([&](Animation& one) {
        if (one.target != life) return;
        if (complete) {
            one.Finish();
        } else {
            one.End();
        }
    });
}

bool Tweens::IsTweening(const Owner* target)
{
    const Life life(target);
    bool found = false;
    if (target) Each([&](const Animation& one) { found |= one.target == life; });
    return found;
}

bool Tweens::AnyFinitePlaying()
{
    bool found = false;
    Each([&](const Animation& one) { found |= std::isfinite(one.Total()) && !one.paused && !one.held; });
    return found;
}

void Tweens::KillFinite()
{
    Each([](Animation& one) {
        if (std::isfinite(one.Total())) one.End();
    });
}

void Tweens::PauseAll()
{
    Each([](Animation& one) { one.held = true; });
}

void Tweens::ResumeAll()
{
    Each([](Animation& one) { one.held = false; });
}

void Tweens::Step()
{
    const double game = Time::GameTime() - S().gameTime, real = Time::RealTime() - S().realTime;
    const int64_t frame = Time::FrameCount();
    NoteClocks();
    Each([&](Animation& one) {
        if (!one.HasTarget()) return one.End();
        const double seconds = one.realTime ? real : game;
        if (seconds > 0 && one.frame != frame && !one.paused && !one.held) one.Advance(seconds);
    });
    FreeEnded();
}

}  // namespace engine
