#pragma once
#include <functional>

#include "engine/Names.h"

namespace engine {
class Skeleton;
}

// Removes the cover of a locked cell when its land opens. There are two kinds of covers: one is made of sprites, and an
// animation plays over it before it fades; the other is a skeleton, which only waits as long and fades.
class SeallockUnlockEffect : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Update() override;
    void Disabled() override { ResetUnlockAnimation(); }

    void PlayUnlockAnimation(std::function<void()> callback);  // called at the end

    Node* seallock = nullptr;
    float seallockStartHideTime = 2.4f;

private:
    void ResetUnlockAnimation();
    void UnlockAnimationComplete();

    engine::Skeleton* seallockUnlockAnimation = nullptr;  // the child of that name, or null
    std::function<void()> unlockAnimationCallback;
    bool isUnlockAnimationPlaying = false;  // the animation plays and the cover has not begun to fade
    Tween tweener;
};
