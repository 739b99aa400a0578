// The part of AnimMgr that makes something of what pops up: banners, rays of light, special offers.
#include "engine/motion/Particles.h"
#include "game/presentation/AnimMgr.h"
#include "game/presentation/AnimSteps.h"
#include "game/ui/LayerDef.h"
#include "game/ui/UIDef.h"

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
