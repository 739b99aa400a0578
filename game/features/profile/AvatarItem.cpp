#include "game/features/profile/AvatarItem.h"

#include "game/core/PlayerData.h"
#include "game/features/profile/UserInforModel.h"
#include "game/ui/AvatarComponent.h"
#include "game/ui/SharedLooks.h"
#include "game/ui/ThirdPartyAvatarMgr.h"

COMPONENT(AvatarItem)

void AvatarItem::Created()
{
    AvatarChoice::Created();
    itemButton->click.Add(this, &AvatarItem::OnItemClick);
}

void AvatarItem::SetUIShow(bool isUnlocked)
{
    AvatarChoice::SetUIShow(isUnlocked);
    selectedBg->SetColor(Color::Hex(0xFFFFFF, 0.5f));
    selectedBg->node->SetActive(!isUnlocked || iconSelected->node->IsActive());
    avatarImage->look = isUnlocked ? nullptr : SharedLooks::GetGreyMaterial();
    avatarImage->sprite = AvatarComponent::GetGameAvatarSprite(data->id);
    bool isOwnPicture = data->unlockType == UserInforModel::Unlock_ThirdParty;
    thirdPartyIcon->node->SetActive(isOwnPicture);
    if (!isOwnPicture) return;
    thirdPartyIcon->sprite = Sprites::Get(Format("icon_thirdParty_{0}", data->id));
    ThirdPartyAvatarMgr::GetThirdPartyAvatar(PlayerData::AvatarUrl(),
                                             Alive(this, [this, shown = data](const auto& picture) {
                                                 if (data == shown) avatarImage->sprite = picture;
                                             }));
}

Tween AvatarItem::PlayUnlock()
{
    return OpenLock(0.65f).Append(Tweens::To(selectedBg, Tint, Color::Hex(0xFFFFFF, 0), 0.15f));
}
