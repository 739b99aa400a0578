#include "game/features/profile/AvatarFrameItem.h"

#include "game/features/profile/UserInforModel.h"
#include "game/ui/AvatarComponent.h"
#include "game/ui/SharedLooks.h"

COMPONENT(AvatarFrameItem)

void AvatarFrameItem::Created()
{
    AvatarChoice::Created();
    avatarFrameButton->click.Add(this, &AvatarFrameItem::OnItemClick);
}

void AvatarFrameItem::SetUIShow(bool isUnlocked)
{
    AvatarChoice::SetUIShow(isUnlocked);
    avatarFrame->sprite = AvatarComponent::GetAvatarFrame(data->id);
    for (Image* part : {avatarFrame, avatarBg}) part->look = isUnlocked ? nullptr : SharedLooks::GetGreyMaterial();
    iconImage->SetColor(Color::Hex(isUnlocked ? 0x364967 : 0x686868));
}

Tween AvatarFrameItem::PlayUnlock() { return OpenLock(0.75f); }
