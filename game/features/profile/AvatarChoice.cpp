#include "game/features/profile/AvatarChoice.h"

#include "game/core/Debug.h"
#include "game/core/PlayerData.h"
#include "game/features/profile/UserInforModel.h"

COMPONENT(AvatarChoice)

void AvatarChoice::SetData(std::shared_ptr<AvatarData> shown, bool isSelected)
{
    iconSelected->node->SetActive(isSelected);
    int32_t worn = shown->isAvatar ? PlayerData::AvatarID() : PlayerData::AvatarBoxID();
    iconSelected->sprite = Sprites::Get(shown->id == worn ? "icon_yes" : "icon_tap");
    if (opening.Running() && data == shown) return;
    // If the row is reused for another avatar or frame, the lock animation of the previous one stops. It plays when
    // that one is shown again.
    opening.Kill();
    data = std::move(shown);
    SetUIShow(data->isUnlocked && !data->isNew);
    if (!data->isNew) return;
    if (!data->isAvatar) Debug::Log("", "Avatar", Format("播放解锁头像动画:+{0}", data->id));
    opening = PlayUnlock().OnComplete(this, [this] {
        data->isNew = false;
        SetUIShow(data->isUnlocked);
    });
}

void AvatarChoice::OnItemClick()
{
    if (!opening.Running()) Event_OnClick.Raise(data);
}

// Also resets the colours and sizes that the unlock animation has changed.
void AvatarChoice::SetUIShow(bool isUnlocked)
{
    iconUnlocked->node->SetActive(false);
    iconLocked->SetColor(Color::Hex(0xFFFFFF));
    iconLocked->node->SetScale(1);
    iconLocked->node->SetActive(!isUnlocked);
}

// The closed lock fades, and an open one takes its place for a moment.
Sequence AvatarChoice::OpenLock(float burst)
{
    using engine::Scale;
    constexpr Color white = Color::Hex(0xFFFFFF), unseen = Color::Hex(0xFFFFFF, 0);
    iconUnlocked->node->SetScale(0.45f);
    iconUnlocked->SetColor(unseen);
    iconUnlocked->node->SetActive(true);
    Sequence open;
    open.Wait(0.15f).Append(Tweens::To(iconLocked->node, Scale, 1.2f, 0.1f));
    open.Join(Tweens::To(iconLocked, Tint, unseen, 0.1f));
    open.Join(Tweens::To(iconUnlocked, Tint, white.WithAlpha(0.5f), 0.15f));
    open.Join(Tweens::To(iconUnlocked->node, Scale, 0.55f, 0.15f));
    open.Append(Tweens::To(iconUnlocked->node, Scale, 0.45f, 0.075f))
        .Join(Tweens::To(iconUnlocked, Tint, white, 0.075f));
    open.Wait(0.25f).Append(Tweens::To(iconUnlocked, Tint, unseen, 0.15f));
    return open.Join(Tweens::To(iconUnlocked->node, Scale, burst, 0.15f));
}
