#pragma once
#include "engine/motion/Tween.h"

namespace engine {

// A line of time on which tweens, other sequences, pauses and callbacks are placed. What is placed no longer plays by
// itself; each has one place, and plays once even if it was set to loop for ever. A tween's own delay moves its place.
//     Sequence hop;
//     hop.Append(Tweens::To(icon, Anchored.y, 40, 0.15f)).Append(Tweens::To(icon, Anchored.y, 0, 0.15f));
//     hop.Wait(1).Loops(-1);
// Keep it as a Tween, the sequence's own settings last.
class Sequence : public Tween {
public:
    Sequence();

    Sequence Append(Tween tween);  // at the end of all that is there
    Sequence Join(Tween tween);    // where the one placed last starts
    Sequence Insert(float at, Tween tween);
    Sequence Wait(float seconds);                      // a pause at the end
    Sequence Call(const Owner* owner, Callback call);  // at the end
    Sequence Call(Callback call) { return Call(nullptr, std::move(call)); }
    Sequence CallAt(float at, const Owner* owner, Callback call);
    Sequence CallAt(float at, Callback call) { return CallAt(at, nullptr, std::move(call)); }

    // A wait before the first pass only, while Delay comes before every one.
    Sequence DelayOnce(float seconds);

private:
    void Place(double at, Tween tween);
    void PlaceCall(double at, const Owner* owner, Callback call);
};

}  // namespace engine
