#include "engine/motion/Sequence.h"

#include "engine/core/Log.h"
#include "engine/motion/Animation.h"
#include "engine/motion/Tweens.h"

namespace engine {

Sequence::Sequence() : Tween(Tweens::Make(nullptr, nullptr, 0)) {}

void Sequence::Place(double at, Tween tween)
{
    Animation* line = Settable();
    Animation* part = tween.Get();
    if (!line)
        return Log::Warning(
            "A tween was added to a sequence that plays already or is over. The tween now plays by itself.");
    if (!part || part == line || part->inSequence) return;
    if (part->begun) part->Restart();
    if (part->passes < 0) part->passes = 1;
    if (part->bySpeed) {
        part->motion->Begin();
        part->Measure();
    }
    part->inSequence = true;
    line->lastStart = at + part->delay;
    part->delay = 0;
    line->line.push_back({line->lastStart, part});
    line->duration = std::max(line->duration, line->lastStart + part->Total());
}

void Sequence::PlaceCall(double at, const Owner* owner, Callback call)
{
    Animation* line = Settable();
    if (!line) return;
    line->lastStart = at;
    line->line.push_back({at, nullptr, Alive(owner, std::move(call))});
    line->duration = std::max(line->duration, at);
}

Sequence Sequence::Append(Tween tween)
{
    if (Animation* line = Get()) Place(line->duration, tween);
    return *this;
}

Sequence Sequence::Join(Tween tween)
{
    if (Animation* line = Get()) Place(line->lastStart, tween);
    return *this;
}

Sequence Sequence::Insert(float at, Tween tween)
{
    Place(at, tween);
    return *this;
}

Sequence Sequence::Wait(float seconds)
{
    if (Animation* line = Settable()) {
        line->lastStart = line->duration;
        line->duration += seconds;
    }
    return *this;
}

Sequence Sequence::Call(const Owner* owner, Callback call)
{
    if (Animation* line = Settable()) PlaceCall(line->duration, owner, std::move(call));
    return *this;
}

Sequence Sequence::CallAt(float at, const Owner* owner, Callback call)
{
    PlaceCall(at, owner, std::move(call));
    return *this;
}

Sequence Sequence::DelayOnce(float seconds)
{
    if (Animation* line = Settable()) line->delay = seconds;
    return *this;
}

}  // namespace engine
