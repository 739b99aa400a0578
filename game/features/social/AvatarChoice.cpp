#include "game/features/social/AvatarChoice.h"

#include "game/core/PlayerData.h"
#include "game/features/social/UserInforModel.h"

FIELDS(AvatarChoice, engine::VeliskWrapContentItem, iconSelected, iconLocked, iconUnlocked)

void AvatarChoice::SetData(std::shared_ptr<AvatarData> shown, bool isSelected)
{
    iconSelected->node->SetActive(isSelected);
    int32_t worn = shown->isAvatar ? PlayerData::AvatarID() : PlayerData::AvatarBoxID();
    iconSelected->sprite = Sprites::Find(shown->id == worn ? "icon_yes" : "icon_tap");
    if (isPlaying && data == shown) return;
    data = std::move(shown);
    isPlaying = data->isNew;
    SetUIShow(data->isUnlocked && !isPlaying);
    if (!isPlaying) return;
    PlayUnlock(Alive(this, [this, opened = data] {
        opened->isNew = false;
        if (data == opened) isPlaying = false;
        if (!isPlaying) SetUIShow(data->isUnlocked);  // another one's, too, when the row has moved on meanwhile
    }));
}

void AvatarChoice::OnItemClick()
{
    if (!isPlaying) Event_OnClick.Raise(data);
}

// Also undoes what the opening lock has changed.
void AvatarChoice::SetUIShow(bool isUnlocked)
{
    iconUnlocked->node->SetActive(false);
    iconLocked->SetColor(Color::Hex(0xFFFFFF));
    iconLocked->node->SetScale(1);
    iconLocked->node->SetActive(!isUnlocked);
}
