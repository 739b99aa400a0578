// The part of AnimMgr that shows what the player has reached: tasks, the handbook, avatars.
#include "game/features/social/AvatarFrameItem.h"
#include "game/features/social/AvatarItem.h"
#include "game/presentation/AnimMgr.h"
#include "game/presentation/AnimSteps.h"

constexpr Color white = Color::Hex(0xFFFFFF), unseen = Color::Hex(0xFFFFFF, 0);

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

// ---- avatars

// The lock bursts, and an open one takes its place for a moment.
static Sequence OpenLock(Image* locked, Image* unlocked, float burst)
{
    unlocked->node->SetScale(0.45f);
    unlocked->SetColor(unseen);
    unlocked->node->SetActive(true);
    Sequence open;
    open.Wait(0.15f).Append(Tweens::To(locked->node, Scale, 1.2f, 0.1f));
    open.Join(Tweens::To(locked, Tint, unseen, 0.1f));
    open.Join(Tweens::To(unlocked, Tint, white.WithAlpha(0.5f), 0.15f));
    open.Join(Tweens::To(unlocked->node, Scale, 0.55f, 0.15f));
    open.Append(Tweens::To(unlocked->node, Scale, 0.45f, 0.075f)).Join(Tweens::To(unlocked, Tint, white, 0.075f));
    open.Wait(0.25f).Append(Tweens::To(unlocked, Tint, unseen, 0.15f));
    return open.Join(Tweens::To(unlocked->node, Scale, burst, 0.15f));
}

void AnimMgr::PlayAvatarUnlockAnimation(AvatarItem& item, Callback callback)
{
    Sequence open = OpenLock(item.iconLocked, item.iconUnlocked, 0.65f);
    open.Append(Tweens::To(item.selectedBg, Tint, unseen, 0.15f));
    if (callback) open.OnComplete(std::move(callback));
}

void AnimMgr::PlayAvatarFrameUnlockAnimation(AvatarFrameItem& item, Callback callback)
{
    Sequence open = OpenLock(item.iconLocked, item.iconUnlocked, 0.75f);
    if (callback) open.OnComplete(std::move(callback));
}
