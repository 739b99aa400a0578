#include "game/features/handbook/HandbookItem.h"

#include "game/features/handbook/HandbookData.h"
#include "game/presentation/AnimMgr.h"
#include "game/ui/UISpriteAtlasMgr.h"
#include "game/ui/UIUtil.h"

COMPONENT(HandbookItem)

using Kind = engine::Pointer::Kind;

bool HandbookItem::Takes(Kind kind) const { return kind == Kind::Down || kind == Kind::Up || kind == Kind::Click; }

void HandbookItem::OnPointer(const engine::Pointer& pointer)
{
    if (pointer.kind == Kind::Click) return Event_OnItemClick.Raise();
    Node* face = FaceToPress();
    if (!face) return;
    Tweens::Kill(face);
    if (pointer.kind == Kind::Down) {
        unlockTipAnim.Pause();
        AnimMgr::PlayHandbookItemScaleDownAnim(face);
    } else {
        AnimMgr::PlayHandbookItemScaleUpAnim(face).OnComplete(this, [this] { unlockTipAnim.Play(); });
    }
}

Node* HandbookItem::FaceToPress() const
{
    if (shown == HandbookStatus::UnlockButNoClick) return canClickContent;
    return shown == HandbookStatus::Unlocked && LeadsOn() ? unlockContent : nullptr;
}

void HandbookItem::ShowFace(HandbookStatus status)
{
    shown = status;
    hiddenImage->sprite = itemImage->sprite;
    const std::pair<Node*, HandbookStatus> faces[] = {{lockedContent, HandbookStatus::Locked},
                                                      {canClickContent, HandbookStatus::UnlockButNoClick},
                                                      {unlockContent, HandbookStatus::Unlocked}};
    for (auto [face, when] : faces) {
        Tweens::Kill(face);
        face->SetScale(1);
        face->SetActive(status == when);
    }
    unlockTip->node->SetScale(1);
    unlockTip->alpha = 1;
    if (status != HandbookStatus::UnlockButNoClick) return unlockTipAnim.Pause();
    if (!unlockTipAnim.Running()) unlockTipAnim = AnimMgr::PlayHandbookUnlockTipAnimation(unlockIcon);
    unlockTipAnim.Play();
}

void HandbookItem::ShowPicture(int32_t object)
{
    UIUtil::SetSpritePreserveAspectAndSize(itemImage, UISpriteAtlasMgr::LoadSprite(object), {219, 170});
}

void HandbookItem::FlipToFront()
{
    canClickContent->SetActive(false);
    unlockContent->SetActive(true);
}

void HandbookItem::FlipToBack()
{
    canClickContent->SetActive(true);
    unlockContent->SetActive(false);
}

// The mark bursts, and the entry turns round to its open face.
Tween HandbookItem::PlayHandbookItemUnlockAnim()
{
    using engine::Scale;
    Node *tip = unlockTip->node, *closed = canClickContent, *open = unlockContent;
    Sequence unlock;
    unlock.Append(Tweens::To(tip, Scale, 1.6f, 0.1f)).Join(Tweens::To(unlockTip, Alpha, 0.37f, 0.1f));
    unlock.Append(Tweens::To(tip, Scale, 1.8f, 0.05f)).Join(Tweens::To(unlockTip, Alpha, 0, 0.05f));
    unlock.Join(Tweens::To(closed, Scale.x, 1.1f, 0.1f));
    unlock.Append(Tweens::To(closed, Scale.x, 0.5f, 0.05f));
    unlock.Call(this, [this, open] {
        open->SetScale({0.5f, 1, 1});
        FlipToFront();
    });
    return unlock.Wait(0.05f).Append(Tweens::To(open, Scale.x, 1, 0.1f).Ease(Ease::OutBack));
}

void HandbookItemWithShadows::ShowShadow()
{
    for (Node* shadow : shadows) shadow->SetActive(true);
}

void HandbookItemWithShadows::HideShadow()
{
    for (Node* shadow : shadows) shadow->SetActive(false);
}
