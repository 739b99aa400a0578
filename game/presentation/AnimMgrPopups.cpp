// The animations of AnimMgr for popups: banners, rays of light and special offers.
#include "engine/ui/Graphic.h"
#include "game/presentation/AnimMgr.h"
#include "game/presentation/AnimSteps.h"

// ---- banners

// Parts of the banner that cannot be seen stay so.
static void JoinFade(Sequence sequence, const Node* banner, float seenFrom, float alpha)
{
    for (auto* part : banner->GetAllWithin<engine::Graphic>()) {
        if (Alpha.get(*part) > seenFrom) sequence.Join(Tweens::To(part, Alpha, alpha, 0.115f));
    }
}

void AnimMgr::PlayAnnouncementAnimation(Node* trans, Callback callback, float time)
{
    trans->SetScale({1, 0, 1});
    Sequence open;
    open.Wait(time).Append(Tweens::To(trans, Scale.y, 1.2f, 0.115f));
    JoinFade(open, trans, 0.2f, 1);
    open.Append(Tweens::To(trans, Scale.y, 1, 0.07f));
    if (callback) open.OnComplete(std::move(callback));
}

void AnimMgr::PlayAnnouncementAnimationBack(Node* trans, Callback callback)
{
    trans->SetScale(1);
    Sequence close;
    close.Append(Tweens::To(trans, Scale.y, 0, 0.115f));
    JoinFade(close, trans, 0.15f, 0.22f);  // not to 0, or PlayAnnouncementAnimation would leave them unseen
    if (callback) close.OnComplete(std::move(callback));
}

// ---- rays of light behind a present

void AnimMgr::PlayRayRotationAnimation(const Rays& rays)
{
    if (rays.item) Tweens::To(rays.item, Scale, 0.9f, 1).Ease(Ease::Linear).Loops(-1, Loop::BackAndForth);
    auto turn = [](Node* light, float degrees, float seconds) {
        if (light) Tweens::To(light, engine::RotationMode::Added, degrees, seconds).Ease(Ease::Linear).Loops(-1);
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
