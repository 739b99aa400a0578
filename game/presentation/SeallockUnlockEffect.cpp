#include "game/presentation/SeallockUnlockEffect.h"

#include "engine/motion/Skeleton.h"

COMPONENT(SeallockUnlockEffect)

static constexpr float fading = 0.25f;  // seconds

void SeallockUnlockEffect::Created()
{
    const Node* animation = node->Find("seallockUnlockAnimation");
    if (animation) seallockUnlockAnimation = animation->Get<engine::Skeleton>();
}

void SeallockUnlockEffect::PlayUnlockAnimation(std::function<void()> callback)
{
    unlockAnimationCallback = std::move(callback);
    if (seallockUnlockAnimation) {
        isUnlockAnimationPlaying = true;
        seallockUnlockAnimation->node->SetActive(true);
        auto& idle = seallockUnlockAnimation->Set(0, "idle", false);
        idle.completed.Add(this, &SeallockUnlockEffect::UnlockAnimationComplete);
        return;
    }
    tweener = Tweens::To(seallock->Get<engine::Skeleton>(), Alpha, 0, fading).Delay(seallockStartHideTime);
    tweener.OnComplete(this, unlockAnimationCallback);
}

void SeallockUnlockEffect::Update()
{
    if (!isUnlockAnimationPlaying) return;
    const engine::Skeleton::Play* idle = seallockUnlockAnimation->Track(0);
    if (!idle || idle->Time() < seallockStartHideTime) return;
    isUnlockAnimationPlaying = false;
    for (auto* sprite : seallock->GetAllWithin<SpriteView>()) Tweens::To(sprite, Alpha, 0, fading);
}

void SeallockUnlockEffect::UnlockAnimationComplete()
{
    seallockUnlockAnimation->node->SetActive(false);
    // The callback removes the cover, and this component with it.
    if (auto callback = std::exchange(unlockAnimationCallback, {})) callback();
}

void SeallockUnlockEffect::ResetUnlockAnimation()
{
    isUnlockAnimationPlaying = false;
    if (seallockUnlockAnimation) {
        seallockUnlockAnimation->ClearTrack(0);
        seallockUnlockAnimation->ResetPose();
        seallockUnlockAnimation->node->SetActive(false);
    }
    tweener.Kill();
    for (auto* part : seallock->GetAllWithin<engine::Drawing>()) {
        Tweens::Kill(part);
        part->SetColor(part->GetColor().WithAlpha(1));
    }
}
