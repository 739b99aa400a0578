// The part of AnimMgr that makes something of what pops up: banners, rays of light, special offers.
#include "engine/motion/Particles.h"
#include "game/presentation/AnimMgr.h"
#include "game/presentation/AnimSteps.h"
#include "game/ui/LayerDef.h"
#include "game/ui/UIDef.h"

using engine::Graphic;

// ---- banners unfold and fold

// What cannot be seen at all stays so.
static void JoinFade(Sequence sequence, Node* node, float seenFrom, float alpha)
{
    for (Graphic* graphic : node->GetAllWithin<Graphic>()) {
        if (Alpha.get(*graphic) > seenFrom) sequence.Join(Tweens::To(graphic, Alpha, alpha, 0.115f));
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
    JoinFade(close, trans, 0.15f, 0.22f);  // so that opening it finds them
    if (callback) close.OnComplete(std::move(callback));
}

// ---- rays of light behind a present

static void SortOver(Node* node, std::string_view uiName)
{
    auto* canvas = node->GetOrAdd<Canvas>();
    canvas->SetSortingLayer(engine::SortingLayers().Number(SortingLayerDef::UI));
    canvas->SetOrder(UIDef::GetDepth(uiName) + 2);
}

void AnimMgr::PlayRayRotationAnimation(const Rays& rays, std::string_view uiName)
{
    if (rays.particle) {
        rays.particle->SetSortingLayer(engine::SortingLayers().Number(SortingLayerDef::UI));
        rays.particle->SetOrder(UIDef::GetDepth(uiName) + 1);
    }
    if (rays.item) {
        SortOver(rays.item, uiName);
        Tweens::To(rays.item, Scale, 0.9f, 1).Ease(Ease::Linear).Loops(-1, Loop::BackAndForth);
    }
    auto turn = [](Node* light, float degrees, float seconds) {
        if (light) Tweens::To(light, engine::Turn::Added, degrees, seconds).Ease(Ease::Linear).Loops(-1);
    };
    turn(rays.light1, -359, 9);
    turn(rays.light2, 359, 5);
    turn(rays.light3, -359, 4);
    if (rays.light2) Tweens::To(rays.light2, Scale, 0.8f, 5).Loops(-1, Loop::BackAndForth);
    if (rays.toppingItems) SortOver(rays.toppingItems, uiName);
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
