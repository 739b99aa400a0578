#pragma once
#include <cstdint>
#include <functional>

#include "engine/core/Owner.h"
#include "engine/motion/Curve.h"
#include "engine/motion/Ease.h"

namespace engine {

class Motion;
template <class V>
class MotionFrom;
class Animation;

// How the passes of a loop follow each other: again from the start, there and back, or each from where the last ended.
enum class Loop : uint8_t { Restart, BackAndForth, Incremental };

// A handle to one animation: a single tween or a whole sequence. Tweens and Sequence create animations, which play by
// themselves from the next frame on. The handle can be copied, and kept for any time: once the animation is over, its
// functions do nothing and Running() is false.
//     Tweens::To(icon, Scale, 1.2f, 0.3f).Ease(Ease::OutBack).OnComplete(this, [this] { Hide(); });
class Tween {
public:
    Tween() = default;

    // ---- settings, to be made before the animation first plays
    Tween Ease(engine::Ease ease);  // without it a tween has OutQuad, a sequence Linear
    Tween Ease(const Curve& curve);
    Tween Delay(float seconds);                          // for a sequence: a pause at the beginning of every pass
    Tween Loops(int passes, Loop loop = Loop::Restart);  // -1: without end
    Tween BySpeed();   // the number that was given as seconds is the speed instead, in units per second
    Tween RealTime();  // ignores the time scale

    // ---- callbacks: any number of each, called in the order in which they were added. A callback is not called after
    // the life of its owner has ended.
    using Callback = std::function<void()>;
    Tween OnStart(const Owner* owner, Callback call);  // when its delay is over
    Tween OnStart(Callback call) { return OnStart(nullptr, std::move(call)); }
    Tween OnUpdate(const Owner* owner, Callback call);
    Tween OnUpdate(Callback call) { return OnUpdate(nullptr, std::move(call)); }
    Tween OnComplete(const Owner* owner, Callback call);  // not when it is killed or its target goes away
    Tween OnComplete(Callback call) { return OnComplete(nullptr, std::move(call)); }
    Tween OnEnded(const Owner* owner, Callback call);  // once, however the animation ends
    Tween OnEnded(Callback call) { return OnEnded(nullptr, std::move(call)); }

    // ---- control until the animation is over
    void Kill(bool complete = false);  // complete: jumps to the end first, with all callbacks on the way
    void Pause();
    void Play();
    void Restart();          // from the very beginning, delay included
    bool Running() const;    // true also while it waits or is paused
    float Elapsed() const;   // seconds into the present pass
    float Duration() const;  // seconds of one pass

protected:
    friend class Sequence;
    friend class Tweens;
    explicit Tween(const Animation& animation);
    Animation* Get() const;       // null when the animation is over
    Animation* Settable() const;  // null also when the animation already plays or is part of a sequence
    Motion* SettableMotion() const;

private:
    uint32_t index = 0, number = 0;  // see Animation
};

// A tween to a value of type V. It begins at the present value, unless From gives another start, which is set at once.
template <class V>
class TweenTo : public Tween {
public:
    explicit TweenTo(Tween tween) : Tween(tween) {}
    TweenTo From(const V& start)
    {
        if (Motion* motion = SettableMotion()) static_cast<MotionFrom<V>*>(motion)->From(start);
        return *this;
    }
};

}  // namespace engine
