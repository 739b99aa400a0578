#pragma once
#include <limits>
#include <memory>
#include <vector>

#include "engine/core/Event.h"
#include "engine/motion/Motion.h"
#include "engine/motion/Tween.h"

namespace engine {

// One animation as the engine keeps it; a Tween names it from outside. It stays at its address until the step in which
// it ended is over, so callbacks may kill, restart and make whatever they like while the code that called them goes on.
class Animation {
public:
    // What stands on the line of a sequence: another animation or a callback.
    struct Element {
        enum class State { Waits, Plays, Over };

        double start = 0;
        Animation* play = nullptr;
        Tween::Callback call;
        State state = State::Waits;  // in the present pass
        double shown = -1;           // how far the play was last shown
    };
    struct Calls {
        Event<> start, update, complete, ended;
    };

    void Advance(double seconds);
    void Finish();  // goes to its end at once, with all callbacks on the way
    void Restart();
    void End();      // for good; of its callbacks only `ended` runs
    void Measure();  // turns a speed into a duration

    bool IsSequence() const { return !motion; }
    // Whether there is still something to work on. A sequence goes on until the last of its targets is gone.
    bool HasTarget() const { return !ended && (motion ? target.Lasts() : LineHasTarget()); }
    double Total() const { return passes < 0 ? std::numeric_limits<double>::infinity() : passes * duration; }
    double InPass() const;
    Calls& Called();

    uint32_t place = 0, number = 0;  // in the store; of the handles that mean it

    std::unique_ptr<Motion> motion;  // of a tween
    Life target;
    std::vector<Element> line;  // of a sequence
    double lastStart = 0;       // of what was placed on it last

    double time = 0;  // since it was made, its delay included
    double delay = 0, duration = 0;
    int passes = 1;
    Loop loop = Loop::Restart;
    Ease ease = Ease::Linear;
    std::unique_ptr<Curve> curve;  // instead of the ease
    int64_t frame = 0;             // in which it was made or restarted: it first moves in the next one
    bool realTime = false, bySpeed = false;
    bool paused = false, held = false;  // by its handle; by Tweens::PauseAll
    bool placed = false;                // in a sequence, which moves it
    bool begun = false, ended = false;

private:
    struct Moment {
        int pass;
        double at;
    };
    Moment When(double elapsed) const;
    double Shaped(double part) const { return curve ? curve->At(float(part)) : Eased(ease, part); }
    void Raise(Event<> Calls::*event);

    void Begin();
    void Show(double elapsed);
    void Complete();

    std::unique_ptr<Calls> calls;
    uint32_t turn = 0;  // changes when it restarts or ends, so that whoever runs it at that moment stops there
    bool startKnown = false, finishing = false;

    // ---- of what stands in a sequence
    bool backwards = false;  // in a pass that runs back
    int shift = 0;           // how many passes of an incremental one went before

    // ---- of a sequence
    bool LineHasTarget() const;
    bool RunsBack() const;
    double StartOf(const Element& e) const;  // counted in the direction in which the pass runs, as all that follows
    double EndOf(const Element& e) const;
    Element& InOrder(size_t i, bool back) { return line[back ? line.size() - 1 - i : i]; }
    void ShowLine(double elapsed);
    void Reach(double at);
    void Pass(double moment);
    bool ShowElement(Element& e, double at);
    void EnterPass(int number, bool rewind);
    void Rewind(bool back);

    int pass = 0;
    double reached = 0;
};

}  // namespace engine
