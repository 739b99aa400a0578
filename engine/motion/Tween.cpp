#include "engine/motion/Tween.h"

#include "engine/motion/Animation.h"

namespace engine {

Tween::Tween(const Animation& animation) : index(animation.index), number(animation.number) {}

Animation* Tween::Settable() const
{
    Animation* one = Get();
    return one && !one->begun && !one->inSequence ? one : nullptr;
}

Motion* Tween::SettableMotion() const
{
    Animation* one = Settable();
    return one ? one->motion.get() : nullptr;
}

Tween Tween::Ease(engine::Ease ease)
{
    if (Animation* one = Get()) {
        one->ease = ease;
        one->curve.reset();
    }
    return *this;
}

Tween Tween::Ease(const Curve& curve)
{
    if (Animation* one = Get()) one->curve = std::make_unique<Curve>(curve);
    return *this;
}

Tween Tween::Delay(float seconds)
{
    Animation* one = Settable();
    if (one && one->IsSequence()) {
        for (Animation::Element& e : one->elements) e.start += seconds;
        one->lastStart += seconds;
        one->duration += seconds;
    } else if (one) {
        one->delay = seconds;
    }
    return *this;
}

Tween Tween::Loops(int passes, Loop loop)
{
    if (Animation* one = Settable()) {
        one->passes = passes == 0 ? 1 : passes;
        one->loop = loop;
    }
    return *this;
}

Tween Tween::BySpeed()
{
    if (Animation* one = Settable()) one->bySpeed = !one->IsSequence();
    return *this;
}

Tween Tween::RealTime()
{
    if (Animation* one = Get()) one->realTime = true;
    return *this;
}

Tween Tween::OnStart(const Owner* owner, Callback call)
{
    Animation* one = Get();
    if (one && call) one->GetCallbacks().start.Add(owner, std::move(call));
    return *this;
}

Tween Tween::OnUpdate(const Owner* owner, Callback call)
{
    Animation* one = Get();
    if (one && call) one->GetCallbacks().update.Add(owner, std::move(call));
    return *this;
}

Tween Tween::OnComplete(const Owner* owner, Callback call)
{
    Animation* one = Get();
    if (one && call) one->GetCallbacks().complete.Add(owner, std::move(call));
    return *this;
}

Tween Tween::OnEnded(const Owner* owner, Callback call)
{
    Animation* one = Get();
    if (one && call) one->GetCallbacks().ended.Add(owner, std::move(call));
    return *this;
}

void Tween::Kill(bool complete)
{
    Animation* one = Get();
    if (!one) return;
    if (complete && !one->inSequence) {
        one->Finish();
    } else {
        one->End();
    }
}

void Tween::Pause()
{
    if (Animation* one = Get()) one->paused = true;
}

void Tween::Play()
{
    if (Animation* one = Get()) one->paused = false;
}

void Tween::Restart()
{
    if (Animation* one = Get(); one && !one->inSequence) one->Restart();
}

bool Tween::Running() const
{
    const Animation* one = Get();
    if (!one) return false;
    const bool isEmptySequence = one->IsSequence() && one->elements.empty() && one->duration <= 0;
    return !isEmptySequence;
}

float Tween::Elapsed() const
{
    const Animation* one = Get();
    return one ? float(one->TimeInPass()) : 0;
}

float Tween::Duration() const
{
    const Animation* one = Get();
    return one ? float(one->duration) : 0;
}

}  // namespace engine
