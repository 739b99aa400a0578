#include "game/features/tutorial/FingerAnimation.h"

#include "engine/motion/Skeleton.h"

FIELDS(FingerAnimation, Component, finger, guideDots)

void FingerAnimation::Enabled()
{
    finger->SetActive(false);
    Run(Show());
}

Routine FingerAnimation::Show()
{
    co_await Seconds(0.1f);
    while (true) {
        for (size_t i = 0; i < guideDots.size(); i++) {
            float part = float(i + 1) / float(guideDots.size() + 1);
            Anchored.set(*guideDots[i], from + (to - from) * part);
        }
        finger->SetActive(true);
        finger->GetWithin<engine::Skeleton>()->Set(0, "Slide", false);
        Anchored.set(*finger, from);
        Tweens::To(finger, Anchored, to, moveTime).Ease(Ease::Linear).Delay(0.25f);
        co_await Seconds(0.25f + moveTime + 0.25f);
        finger->SetActive(false);
        co_await Seconds(0.25f);
    }
}
