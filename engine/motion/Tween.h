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

// Names one animation: a single tween or a whole sequence. Tweens and Sequence make them; they play by themselves from
// the next frame on. A Tween is free to copy and to keep for as long as one likes: once the animation is over, all of
// this does nothing, and Running says so.
//     Tweens::To(icon, Scale, 1.2f, 0.3f).Ease(Ease::OutBack).OnComplete(this, [this] { Hide(); });
class Tween {
public:
    Tween() = default;

    // ---- settings, until it first plays
    Tween Ease(engine::Ease ease);  // a tween has OutQuad, a sequence Linear
    Tween Ease(const Curve& curve);
    Tween Delay(float seconds);  // in a sequence, this is a pause at the very front of every pass
    Tween Loops(int passes, Loop loop = Loop::Restart);  // -1: without end
    Tween BySpeed();                                     // what was given as its seconds is a speed, in units a second
    Tween RealTime();                                    // goes on whatever the time scale is

    // ---- callbacks: any number of each, called in the order in which they came. Give the owner that one belongs to.
    using Callback = std::function<void()>;
    Tween OnStart(const Owner* owner, Callback call);  // when its delay is over
    Tween OnStart(Callback call) { return OnStart(nullptr, std::move(call)); }
    Tween OnUpdate(const Owner* owner, Callback call);
    Tween OnUpdate(Callback call) { return OnUpdate(nullptr, std::move(call)); }
    Tween OnComplete(const Owner* owner, Callback call);  // not when it is killed or its target goes away
    Tween OnComplete(Callback call) { return OnComplete(nullptr, std::move(call)); }
    Tween OnEnded(const Owner* owner, Callback call);  // once, whatever the reason
    Tween OnEnded(Callback call) { return OnEnded(nullptr, std::move(call)); }

    // ---- while it lives
    void Kill(bool complete = false);  // complete: first goes to its end, with all callbacks on the way
    void Pause();
    void Play();
    void Restart();          // from its very beginning, delay included
    bool Running() const;    // waiting and paused ones too
    float Elapsed() const;   // seconds into the present pass
    float Duration() const;  // of one pass

protected:
    friend class Sequence;
    friend class Tweens;
    explicit Tween(const Animation& play);
    Animation* Get() const;       // null when it is over
    Animation* Settable() const;  // null also once it plays or stands in a sequence
    Motion* GetMotion() const;

private:
    uint32_t place = 0, number = 0;
};

// A tween towards a value of type V, which can also be told where to begin. It is put there at once.
template <class V>
class TweenTo : public Tween {
public:
    explicit TweenTo(Tween tween) : Tween(tween) {}
    TweenTo From(const V& start)
    {
        if (Motion* motion = GetMotion()) static_cast<MotionFrom<V>*>(motion)->From(start);
        return *this;
    }
};

}  // namespace engine
