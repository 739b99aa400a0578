#pragma once
#include <limits>
#include <memory>
#include <vector>

#include "engine/core/Event.h"
#include "engine/motion/Motion.h"
#include "engine/motion/Tween.h"

namespace engine {

// The data of one tween or sequence, for which Tween is the handle. Ended animations are freed only at the end of
// Tweens::Step, so callbacks may kill, restart and create animations.
class Animation {
public:
    // One element of a sequence: another animation or a callback.
    struct Element {
        enum class State { Waits, Plays, Over };

        double start = 0;
        Animation* animation = nullptr;
        Tween::Callback callback;
        State state = State::Waits;  // in the present pass
        double shown = -1;           // the time of `animation` that was last shown; -1 for none
    };
    struct Callbacks {
        Event<> start, update, complete, ended;
    };

    void Advance(double seconds);
    void Finish();  // jumps to the end, with all callbacks on the way
    void Restart();
    void End();      // stops for good; only the callbacks for `ended` run
    void Measure();  // for BySpeed, where `duration` holds the speed until then: sets it to distance / speed

    bool IsSequence() const { return !motion; }
    // Whether the target still exists. A sequence goes on until the last of its targets is gone.
    bool HasTarget() const { return !ended && (motion ? target.Lasts() : AnyTargetLeft()); }
    double Total() const { return passes < 0 ? std::numeric_limits<double>::infinity() : passes * duration; }
    double TimeInPass() const;
    Callbacks& GetCallbacks();  // made at the first use, because most animations have none

    uint32_t index = 0, number = 0;  // a Tween refers to this animation by its index in the store and its number

    std::unique_ptr<Motion> motion;  // null for a sequence
    Life target;
    std::vector<Element> elements;  // of a sequence
    double lastStart = 0;           // when the element that was added last starts

    double time = 0;  // seconds played so far, the delay included
    double delay = 0, duration = 0;
    int passes = 1;
    Loop loop = Loop::Restart;
    Ease ease = Ease::Linear;
    std::unique_ptr<Curve> curve;  // instead of the ease
    int64_t frame = 0;             // when the animation was made or restarted; it first moves in the next frame
    bool realTime = false, bySpeed = false;
    bool paused = false, held = false;  // paused by Tween::Pause, held by Tweens::PauseAll
    bool inSequence = false;            // is an element of a sequence, which advances it
    bool begun = false, ended = false;

private:
    struct Moment {
        int pass;
        double at;
    };
    Moment MomentAt(double elapsed) const;  // the pass, and the time within that pass
    double Shaped(double part) const { return curve ? curve->At(float(part)) : Eased(ease, part); }
    void Raise(Event<> Callbacks::* event);

    void Begin();
    void Show(double elapsed);
    void Complete();

    std::unique_ptr<Callbacks> callbacks;
    // Changes when the animation restarts or ends. A function that calls callbacks compares it afterwards, and stops if
    // it has changed.
    uint32_t runNumber = 0;
    bool startKnown = false;  // the motion has read its start value, which counts for all passes and restarts
    bool finishing = false;   // Finish or Complete is running, so a callback cannot finish the animation again

    // ---- for an element of a sequence
    bool backwards = false;  // the sequence plays this pass backwards
    int shift = 0;           // with Loop::Incremental, the number of passes that the sequence has finished

    // ---- for a sequence. In a pass that runs backwards, times count from its end.
    bool AnyTargetLeft() const;
    bool RunsBack() const;
    double StartOf(const Element& e) const;
    double EndOf(const Element& e) const;
    Element& InOrder(size_t i, bool back) { return elements[back ? elements.size() - 1 - i : i]; }
    void ShowSequence(double elapsed);
    void PlayUpTo(double at);
    void StartAndEndElements(double at);
    bool ShowElement(Element& e, double at);
    void EnterPass(int newPass, bool rewind);
    void Rewind(bool back);

    int pass = 0;
    double reached = 0;  // the time within the pass that was last shown
};

}  // namespace engine
