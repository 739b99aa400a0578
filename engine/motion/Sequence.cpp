#include "engine/motion/Sequence.h"

#include "engine/core/Log.h"
#include "engine/motion/Animation.h"
#include "engine/motion/Tweens.h"

namespace engine {

Sequence::Sequence() : Tween(Tweens::Make(nullptr, nullptr, 0)) {}

void Sequence::Place(double at, Tween tween)
{
    Animation* sequence = Settable();
    Animation* part = tween.Get();
    if (!sequence)
        return Log::Warning(
            "A tween was added to a sequence that plays already or is over. The tween now plays by itself.");
    if (!part || part == sequence || part->inSequence) return;
    if (part->begun) part->Restart();
    if (part->passes < 0) part->passes = 1;
    if (part->bySpeed) {  // the sequence must know how long the tween takes
        part->motion->Begin();
        part->Measure();
    }
    part->inSequence = true;
    sequence->lastStart = at + part->delay;
    part->delay = 0;
    sequence->elements.push_back({sequence->lastStart, part});
    sequence->duration = std::max(sequence->duration, sequence->lastStart + part->Total());
}

void Sequence::PlaceCall(double at, const Owner* owner, Callback call)
{
    Animation* sequence = Settable();
    if (!sequence) return;
    sequence->lastStart = at;
    sequence->elements.push_back({at, nullptr, Alive(owner, std::move(call))});
    sequence->duration = std::max(sequence->duration, at);
}

Sequence Sequence::Append(Tween tween)
{
    if (Animation* sequence = Get()) Place(sequence->duration, tween);
    return *this;
}

Sequence Sequence::Join(Tween tween)
{
    if (Animation* sequence = Get()) Place(sequence->lastStart, tween);
    return *this;
}

Sequence Sequence::Insert(float at, Tween tween)
{
    Place(at, tween);
    return *this;
}

Sequence Sequence::Wait(float seconds)
{
    if (Animation* sequence = Settable()) {
        sequence->lastStart = sequence->duration;
        sequence->duration += seconds;
    }
    return *this;
}

Sequence Sequence::Call(const Owner* owner, Callback call)
{
    if (Animation* sequence = Settable()) PlaceCall(sequence->duration, owner, std::move(call));
    return *this;
}

Sequence Sequence::CallAt(float at, const Owner* owner, Callback call)
{
    PlaceCall(at, owner, std::move(call));
    return *this;
}

Sequence Sequence::DelayOnce(float seconds)
{
    if (Animation* sequence = Settable()) sequence->delay = seconds;
    return *this;
}

}  // namespace engine
