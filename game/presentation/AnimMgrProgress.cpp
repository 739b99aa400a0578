// The animations of AnimMgr for tasks and the handbook.
#include "game/presentation/AnimMgr.h"
#include "game/presentation/AnimSteps.h"

// ---- tasks

Tween AnimMgr::PlayTaskTipAnimation(Group* taskTip, Label* progress, Callback callback)
{
    Node* node = taskTip->node;
    taskTip->alpha = 0;
    node->SetScale({0, 1, 1});
    node->SetActive(true);
    Sequence tip;
    tip.Append(Tweens::To(node, Scale, Vec3(1.2f, 0.9f, 1), 0.1f)).Join(Tweens::To(taskTip, Alpha, 0.5f, 0.1f));
    tip.Append(Tweens::To(node, Scale, Vec3(0.96f, 1.04f, 1), 0.05f)).Join(Tweens::To(taskTip, Alpha, 0.75f, 0.05f));
    tip.Append(Tweens::To(node, Scale, 1, 0.05f)).Join(Tweens::To(taskTip, Alpha, 1, 0.05f));
    tip.Wait(0.1f);
    AppendSteps(tip, progress->node, Scale, {{1.25f, 0.15f}, {1, 0.1f}});
    tip.Wait(1).Append(Tweens::To(taskTip, Alpha, 0, 0.25f));
    if (callback) tip.OnComplete(std::move(callback));
    return tip;
}

Tween AnimMgr::PlayTaskStarAnimation(Node* node, float strength, float duration)
{
    if (Tweens::IsTweening(node)) return {};
    return Tweens::To(node, Scale, strength, duration).Loops(-1, Loop::BackAndForth);
}

// ---- the handbook

Tween AnimMgr::PlayHandbookUnlockTipAnimation(Node* node)
{
    Sequence wobble;
    wobble.Wait(1.5f);
    AppendSteps(wobble, node, Rotation, {{16, 0.025f}, {0, 0.025f}});
    wobble.Wait(0.25f);
    AppendSteps(wobble, node, Rotation, {{8, 0.05f}, {-8, 0.05f}, {0, 0.05f}});
    return wobble.Loops(-1);
}

Tween AnimMgr::PlayHandbookItemScaleDownAnim(Node* node) { return Tweens::To(node, Scale, 0.8f, 0.15f); }
Tween AnimMgr::PlayHandbookItemScaleUpAnim(Node* node) { return Tweens::To(node, Scale, 1, 0.1f); }
