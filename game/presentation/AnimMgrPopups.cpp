// The animations of AnimMgr for popups: rays of light and special offers.
#include "game/presentation/AnimMgr.h"
#include "game/presentation/AnimSteps.h"

// ---- rays of light behind a present

void AnimMgr::PlayRayRotationAnimation(const Rays& rays)
{
    if (rays.item) Tweens::To(rays.item, Scale, 0.9f, 1).Ease(Ease::Linear).Loops(-1, Loop::BackAndForth);
    auto turn = [](Node* light, float degrees, float seconds) {
        if (light) Tweens::To(light, engine::Turn::Added, degrees, seconds).Ease(Ease::Linear).Loops(-1);
    };
    turn(rays.light1, -359, 9);
    turn(rays.light2, 359, 5);
    turn(rays.light3, -359, 4);
    if (rays.light2) Tweens::To(rays.light2, Scale, 0.8f, 5).Loops(-1, Loop::BackAndForth);
}

// ---- special offers

void AnimMgr::PlaySpecialShowItemAniamtion(Node* item, Node* streamer, float delay)
{
    item->SetScale(0);
    streamer->Parent()->SetActive(true);
    Anchored.set(*streamer, {0, 390});
    Sequence reveal;
    reveal.Wait(delay).Append(Tweens::To(item, Scale, 1.1f, 0.1f).Ease(Ease::InOutQuint));
    AppendSteps(reveal, item, Scale, {{0.95f, 0.1f}, {1, 0.1f}});
    reveal.Append(Tweens::To(streamer, Anchored, {0, -390}, 0.5f));
}
