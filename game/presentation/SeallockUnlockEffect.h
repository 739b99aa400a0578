#pragma once
#include <functional>

#include "engine/Names.h"

namespace engine {
class Skeleton;
}

// Fades out the cover of a locked cell when its land opens. The fading begins after seallockStartHideTime seconds.
// Covers made of sprites have an animation that plays over them; covers that are skeletons have none.
class SeallockUnlockEffect : public Component {
public:
    void Created() override;
    void Update() override;
    void Disabled() override { ResetUnlockAnimation(); }

    void PlayUnlockAnimation(std::function<void()> callback);  // called at the end

    Node* FIELD(seallock);
    float FIELD(seallockStartHideTime) = 2.4f;

private:
    void ResetUnlockAnimation();
    void UnlockAnimationComplete();

    engine::Skeleton* seallockUnlockAnimation = nullptr;  // the child of that name, or null
    std::function<void()> unlockAnimationCallback;
    bool isUnlockAnimationPlaying = false;  // the animation plays and the cover has not begun to fade
    Tween tweener;
};
