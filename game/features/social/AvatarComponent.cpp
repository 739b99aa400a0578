#include "game/features/social/AvatarComponent.h"

#include "game/core/GlobalVariable.h"

FIELDS(AvatarComponent, Component, avatarButton, avatarIcon, avatarFrame, level)

void AvatarComponent::Created()
{
    avatarButton->click.Add(this, [this] { Event_OnAvatarButtonClick.Raise(); });
}

void AvatarComponent::ShowAvatar(int32_t avatarAndFrame, const std::string& avatarUrl, int32_t shownLevel)
{
    auto [avatar, frame] = GlobalVariable::DeserializeAvtarAndAvatarFrame(avatarAndFrame);
    ShowAvatar(avatar, frame, avatarUrl, shownLevel);
}

void AvatarComponent::ShowAvatar(int32_t avatarID, int32_t frameID, const std::string& avatarUrl, int32_t shownLevel)
{
    RefreshAvatar(avatarID, frameID, avatarUrl);
    level->SetText(engine::ToText(shownLevel));
    level->node->Parent()->SetActive(shownLevel != 0);
}

// pending: UserInforModel::ThirdPartyAvatar()
void AvatarComponent::RefreshAvatar(int32_t avatarID, int32_t frameID, const std::string&)
{
    avatarIcon->sprite = GlobalVariable::GetGameAvatarSprite(avatarID);
    avatarFrame->sprite = GlobalVariable::GetAvatarFrame(frameID);
}
