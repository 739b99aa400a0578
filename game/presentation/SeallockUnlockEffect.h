#pragma once
#include <functional>

#include "engine/Names.h"

namespace engine {
class Skeleton;
}

// Lets the cover of a locked cell go when its land opens: an animation plays over it, or it waits as long, and then it
// fades. A cover with such an animation is made of sprites, one without is a skeleton.
class SeallockUnlockEffect : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Update() override;
    void Disabled() override { ResetUnlockAnimation(); }

    void PlayUnlockAnimation(std::function<void()> callback);  // at its end

    Node* seallock = nullptr;
    float seallockStartHideTime = 2.4f;

private:
    void ResetUnlockAnimation();
    void UnlockAnimationComplete();

    engine::Skeleton* seallockUnlockAnimation = nullptr;  // the child of that name, if there is one
    std::function<void()> unlockAnimatioCallback;
    bool isUnlockAnimationPlaying = false;  // and the cover does not fade yet
    Tween tweener;
};
