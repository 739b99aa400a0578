// The part of AnimMgr that shows what the player has reached: tasks, the handbook, avatars.
#include "game/features/handbook/Handbook_GroupItem.h"
#include "game/features/handbook/Handbook_IdItem.h"
#include "game/features/handbook/Handbook_ObjectTypeItem.h"
#include "game/features/social/AvatarFrameItem.h"
#include "game/features/social/AvatarItem.h"
#include "game/presentation/AnimMgr.h"
#include "game/presentation/AnimSteps.h"
#include "game/presentation/VFXMgr.h"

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

// The mark on it bursts, and it turns round to its open face.
static Tween OpenHandbookItem(HandbookItem& item)
{
    Node *tip = item.unlockTip->node, *closed = item.canClickContent, *open = item.unlockContent;
    Sequence unlock;
    unlock.Append(Tweens::To(tip, Scale, 1.6f, 0.1f)).Join(Tweens::To(item.unlockTip, Alpha, 0.37f, 0.1f));
    unlock.Append(Tweens::To(tip, Scale, 1.8f, 0.05f)).Join(Tweens::To(item.unlockTip, Alpha, 0, 0.05f));
    unlock.Join(Tweens::To(closed, Scale.x, 1.1f, 0.1f));
    unlock.Append(Tweens::To(closed, Scale.x, 0.5f, 0.05f));
    unlock.Call(&item, [closed, open] {
        closed->SetActive(false);
        open->SetScale({0.5f, 1, 1});
        open->SetActive(true);
    });
    return unlock.Wait(0.05f).Append(Tweens::To(open, Scale.x, 1, 0.1f).Ease(Ease::OutBack));
}

Tween AnimMgr::PlayHandbookGroupItemUnlockAnim(Handbook_GroupItem& item) { return OpenHandbookItem(item); }
Tween AnimMgr::PlayHandbookObjectTypeItemUnlockAnim(Handbook_ObjectTypeItem& item) { return OpenHandbookItem(item); }
Tween AnimMgr::PlayHandbookIdItemUnlockAnim(Handbook_IdItem& item) { return OpenHandbookItem(item); }

// The card comes forward, turns over and over, and falls back onto the table, which shakes.
Tween AnimMgr::PlayHandbookIdItemUnlockAnim(Handbook_IdItem& item, Node* shakeObj, Node* illustration2, Image* bg)
{
    Node* card = item.node;
    const Vec3 place = card->Position();
    auto move = [card](Vec3 to, float seconds) {
        Sequence both;  // its depth is its own
        both.Join(Tweens::To(card, Position.x, to.x, seconds).Ease(Ease::Linear));
        both.Join(Tweens::To(card, Position.y, to.y, seconds).Ease(Ease::Linear));
        return both;
    };
    item.HideShadow();

    Sequence reveal;
    reveal.Append(move({0, 20}, 0.2f));
    reveal.Insert(0.1f, Tweens::To(bg, Alpha, 0.7f, 0.1f).Ease(Ease::Linear));
    for (int flip = 0; flip < 5; flip++) {
        const float start = 0.14f + 0.08f * float(flip);
        Tween edge = Tweens::To(card, Scale, Vec3(0, 1.4f, 1), 0.04f).Ease(Ease::Linear);
        auto side = flip % 2 == 0 ? &Handbook_IdItem::FlipToFront : &Handbook_IdItem::FlipToBack;
        edge.OnComplete(&item, [&item, side] { (item.*side)(); });
        reveal.Insert(start, edge);
        reveal.Insert(start + 0.04f, Tweens::To(card, Scale, Vec3(1.4f, 1.4f, 1), 0.04f).Ease(Ease::Linear));
    }
    reveal.Append(Tweens::To(card, Scale, 1, 0.3f).Ease(Instance()->falldownAnimationCurve));
    auto land = [&item, shakeObj, illustration2] {
        VFXMgr::PlayHandbookItemUnlockingVFX(item.node->WorldPosition());
        PlayShakeAnimation(shakeObj, 0.3f, 20, 20);
        illustration2->SetActive(true);
        item.ShowShadow();
    };
    reveal.Call(&item, land).Wait(1.5f);
    reveal.Append(move(place, 0.05f)).Join(Tweens::To(bg, Alpha, 0, 0.15f).Ease(Ease::Linear));
    return reveal.Wait(0.6f);
}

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
