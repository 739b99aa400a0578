#pragma once
#include "engine/motion/Tween.h"

namespace engine {

// A timeline of tweens, other sequences, pauses and callbacks. A tween that was added no longer plays by itself. It can
// be added only once, and plays one pass if it was set to loop for ever. Its own delay makes it start later within the
// sequence.
//     Sequence hop;
//     hop.Append(Tweens::To(icon, Anchored.y, 40, 0.15f)).Append(Tweens::To(icon, Anchored.y, 0, 0.15f));
//     hop.Wait(1).Loops(-1);
// The settings of the sequence itself, such as Loops, come last. They return a Tween, which refers to the whole
// sequence.
class Sequence : public Tween {
public:
    Sequence();

    Sequence Append(Tween tween);  // starts when everything added so far is over
    Sequence Join(Tween tween);    // starts together with the element that was added last
    Sequence Insert(float at, Tween tween);
    Sequence Wait(float seconds);                      // a pause at the end
    Sequence Call(const Owner* owner, Callback call);  // at the end
    Sequence Call(Callback call) { return Call(nullptr, std::move(call)); }
    Sequence CallAt(float at, const Owner* owner, Callback call);
    Sequence CallAt(float at, Callback call) { return CallAt(at, nullptr, std::move(call)); }

    // A delay before the first pass only, while Delay comes before every pass.
    Sequence DelayOnce(float seconds);

private:
    void Place(double at, Tween tween);
    void PlaceCall(double at, const Owner* owner, Callback call);
};

}  // namespace engine
