#include "game/presentation/AnimMgr.h"

#include "engine/ui/Graphic.h"
#include "game/presentation/AnimSteps.h"

COMPONENT(AnimMgr)

namespace {

struct State {
    Ref<AnimMgr> instance;
};
PerGame<State> S;

}  // namespace

void AnimMgr::Created() { S().instance = this; }
AnimMgr* AnimMgr::Instance() { return S().instance.Get(); }

// ---- any node

Tween AnimMgr::PlayShakeAnimation(Node* node, float duration, float strength, int vibrato)
{
    if (Tweens::IsTweening(node)) return {};
    return Tweens::Shake(node, duration,
                         {.strength = {strength, strength, strength}, .vibrato = vibrato, .randomness = 0});
}

Tween AnimMgr::PlayBreathAnimation(Node* node, float strength, float duration)
{
    return Tweens::To(node, Scale, strength, duration).From(1).Loops(-1, Loop::BackAndForth);
}

Tween AnimMgr::PlayBreathAnimation(Node* node, float start, float end, float duration)
{
    Tweens::Kill(node);
    return Tweens::To(node, Scale, end, duration).From(start).Loops(-1, Loop::BackAndForth);
}

Tween AnimMgr::PlayBreathAnimationWithEase(Node* node, float strength, float duration)
{
    Sequence breath;
    breath.Append(Tweens::To(node, Scale, strength, duration));
    breath.Append(Tweens::To(node, Scale, 1, duration).Ease(Ease::InQuad));
    return breath.Loops(-1);
}

Tween AnimMgr::PlayFloatingAnimation(Node* node, float startValue, float distance, float duration)
{
    if (Tweens::IsTweening(node)) return {};
    return Tweens::To(node, Position.y, startValue + distance, duration)
        .From(startValue)
        .Ease(Ease::InOutQuad)
        .Loops(-1, Loop::BackAndForth);
}

Tween AnimMgr::PlayDisappearAnimation(Node* node, float duration)
{
    return Tweens::To(node, Scale, 0, duration).Ease(Ease::InBack);
}

Tween AnimMgr::PlayRotateAnimation(Node* node, Vec3 angles, float duration, int loops, engine::RotationMode mode)
{
    if (Tweens::IsTweening(node)) return {};
    return Tweens::To(node, mode, angles, duration).Ease(Ease::Linear).Loops(loops);
}

// The node is squashed a little when it lands.
void AnimMgr::PlayBounceAnimation(Node* node, float startPosY, float movePosY)
{
    Tweens::Kill(node);
    Anchored.y.set(*node, startPosY);
    node->SetScale(1);
    Sequence hop;
    AppendSteps(hop, node, Anchored.y, {{movePosY, 0.15f}, {startPosY, 0.15f}});
    hop.Append(Tweens::To(node, Scale, Vec3(1.1f, 0.8f, 1), 0.1f));
    hop.Join(Tweens::To(node, Scale, 1, 0.1f).Delay(0.05f));
}

void AnimMgr::PlayColorAnimation(Node* node, const Color& color, float time, Callback callback)
{
    Sequence all;
    for (engine::Graphic* graphic : node->GetAllWithin<engine::Graphic>())
        all.Insert(0, Tweens::To(graphic, Tint, color, time));
    if (callback) all.OnComplete(std::move(callback));
}

void AnimMgr::PlayMainUIButtonAnim(Node* node, Callback callback, engine::RotationMode mode, float strength)
{
    if (Tweens::IsTweening(node)) return;
    Sequence wobble;
    wobble.Wait(5).Append(Tweens::To(node, Scale, strength, 0.4f));
    AppendSteps(wobble, node, mode, {{-15, 0.1f}, {0, 0.1f}, {-15, 0.1f}, {0, 0.1f}});
    wobble.Append(Tweens::To(node, Scale, 1, 0.3f));
    if (callback) wobble.OnComplete(std::move(callback));
}

// ---- texts

Tween AnimMgr::PlayNumberAnimation(Label* text, int32_t start, int32_t end, float time)
{
    return Tweens::Value(
        text, [start] { return start; }, [text](int32_t shown) { text->SetText(engine::ToText(shown)); }, end, time);
}

Tween AnimMgr::PlayNumberAnimation(Label* text, float start, float end, float time)
{
    auto show = [text](float shown) { text->SetText(engine::ToText(shown * 100, "#0.00") + "%"); };
    return Tweens::Value(text, [start] { return start; }, show, end, time);
}

Tween AnimMgr::PlayDialogueTextAnimation(Label* text, std::string content)
{
    return Tweens::Type(text, std::move(content), 5);
}
