#include "game/features/social/AvatarComponent.h"

#include "game/core/SharedLooks.h"
#include "game/features/social/ThirdPartyAvatarMgr.h"
#include "game/features/social/UserInforModel.h"
#include "game/tables/PlayerRows.h"
#include "game/tables/TableDataMgr.h"

FIELDS(AvatarComponent, Component, avatarButton, avatarIcon, avatarFrame, level)

static constexpr int32_t defaultAvatar = 100;

void AvatarComponent::Created()
{
    avatarButton->click.Add(this, [this] { Event_OnAvatarButtonClick.Raise(); });
}

void AvatarComponent::ShowAvatar(int32_t avatarAndFrame, const std::string& avatarUrl, int32_t shownLevel)
{
    auto [avatar, frame] = SharedLooks::DeserializeAvtarAndAvatarFrame(avatarAndFrame);
    ShowAvatar(avatar, frame, avatarUrl, shownLevel);
}

void AvatarComponent::ShowAvatar(int32_t avatarID, int32_t frameID, const std::string& avatarUrl, int32_t shownLevel)
{
    RefreshAvatar(avatarID, frameID, avatarUrl);
    level->SetText(engine::ToText(shownLevel));
    level->node->Parent()->SetActive(shownLevel != 0);
}

void AvatarComponent::RefreshAvatar(int32_t avatarID, int32_t frameID, const std::string& avatarUrl)
{
    avatarFrame->sprite = SharedLooks::GetAvatarFrame(frameID);
    const HeadIconData* row = TableDataMgr::GetSingleHeadIconData(avatarID);
    bool isFromOutside = row && row->unlockType == UserInforModel::Unlock_ThirdParty;
    currentUrl = isFromOutside ? avatarUrl : "";
    // Until their own face has come the player has that of everyone, not the last one who was shown here.
    avatarIcon->sprite = SharedLooks::GetGameAvatarSprite(isFromOutside ? defaultAvatar : avatarID);
    if (!isFromOutside) return;
    ThirdPartyAvatarMgr::GetThirdPartyAvatar(avatarUrl, Alive(this, [this, avatarUrl](const auto& face) {
                                                 if (currentUrl == avatarUrl) avatarIcon->sprite = face;
                                             }));
}
