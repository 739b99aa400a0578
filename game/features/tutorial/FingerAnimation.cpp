#include "game/features/tutorial/FingerAnimation.h"

#include "engine/motion/Skeleton.h"

COMPONENT(FingerAnimation)

void FingerAnimation::Enabled()
{
    Hide();
    Run(Show());
}

void FingerAnimation::Hide()
{
    Tweens::Kill(finger);
    finger->SetActive(false);
    for (Node* dot : guideDots) dot->SetActive(false);
}

void FingerAnimation::ShowTrail()
{
    const float way = (Anchored.get(*finger) - from).Length();
    for (Node* dot : guideDots) dot->SetActive((Anchored.get(*dot) - from).Length() <= way);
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
        Tweens::To(finger, Anchored, to, moveTime).Ease(Ease::Linear).Delay(0.25f).OnUpdate(this, [this] {
            ShowTrail();
        });
        co_await Seconds(0.25f + moveTime + 0.25f);
        Hide();
        co_await Seconds(0.25f);
    }
}
