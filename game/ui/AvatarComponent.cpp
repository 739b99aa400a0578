#include "game/ui/AvatarComponent.h"

#include "game/core/Debug.h"
#include "game/tables/PlayerRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/ThirdPartyAvatarMgr.h"
#include "game/ui/UISpriteAtlasMgr.h"

COMPONENT(AvatarComponent)

static constexpr int32_t AVATAR_DEFAULT_VALUE = 100;

void AvatarComponent::Created()
{
    avatarButton->click.Add(this, [this] { Event_OnAvatarButtonClick.Raise(); });
}

void AvatarComponent::ShowAvatar(int32_t avatarAndFrame, const std::string& avatarUrl, int32_t shownLevel)
{
    ShowAvatar(avatarAndFrame >> 16, avatarAndFrame & 0xFFFF, avatarUrl, shownLevel);
}

void AvatarComponent::ShowAvatar(int32_t avatarID, int32_t frameID, const std::string& avatarUrl, int32_t shownLevel)
{
    RefreshAvatar(avatarID, frameID, avatarUrl);
    level->SetText(engine::ToText(shownLevel));
    level->node->Parent()->SetActive(shownLevel != 0);
    avatarButton->interactable = !Event_OnAvatarButtonClick.Empty();
}

AvatarComponent::SpritePtr AvatarComponent::GetGameAvatarSprite(int32_t avatar)
{
    const HeadIconData* row = TableDataMgr::GetSingleHeadIconData(avatar);
    if (!row) Debug::LogErrorFormat("不存在此头像ID：{0}", avatar);
    // The picture of an outside account has to be fetched first; until then the default avatar stands in for it.
    bool isDrawn = row && !row->IsThirdParty();
    return UISpriteAtlasMgr::LoadSprite(Format("avatar_{0}", isDrawn ? avatar : AVATAR_DEFAULT_VALUE), "Avatar");
}

AvatarComponent::SpritePtr AvatarComponent::GetAvatarFrame(int32_t frame)
{
    bool known = TableDataMgr::GetSingleHeadBoxData(frame);
    if (!known) Debug::LogErrorFormat("不存在此头像框ID：{0}", frame);
    return UISpriteAtlasMgr::LoadSprite(Format("avatar_frame_{0}", known ? frame : AVATAR_DEFAULT_VALUE), "Avatar");
}

void AvatarComponent::RefreshAvatar(int32_t avatarID, int32_t frameID, const std::string& avatarUrl)
{
    avatarFrame->sprite = GetAvatarFrame(frameID);
    const HeadIconData* row = TableDataMgr::GetSingleHeadIconData(avatarID);
    bool isFromOutside = row && row->IsThirdParty();
    currentUrl = isFromOutside ? avatarUrl : "";
    const SpritePtr earlier = avatarIcon->sprite;  // keeps the picture cached, in case it is shown again
    // Shows the default avatar until the picture has been fetched, not the player who was shown here before.
    avatarIcon->sprite = GetGameAvatarSprite(isFromOutside ? AVATAR_DEFAULT_VALUE : avatarID);
    if (!isFromOutside) return;
    ThirdPartyAvatarMgr::GetThirdPartyAvatar(avatarUrl, Alive(this, [this, avatarUrl](const auto& picture) {
                                                 if (currentUrl == avatarUrl) avatarIcon->sprite = picture;
                                             }));
}
