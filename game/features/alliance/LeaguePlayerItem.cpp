#include "game/features/alliance/LeaguePlayerItem.h"

#include "engine/ui/RichText.h"
#include "game/core/PlayerData.h"
#include "game/core/SharedTexts.h"
#include "game/core/TimerMgr.h"
#include "game/ui/AvatarComponent.h"
#include "game/ui/RaidGrades.h"
#include "game/ui/SharedLooks.h"

COMPONENT(LeaguePlayerItem)

void LeaguePlayerItem::Created()
{
    avatarComponent->Event_OnAvatarButtonClick.Add(this, [this] { Event_OnAvatarClick.Raise(*this); });
}

void LeaguePlayerItem::SetData(const LeaguePlayerData& member)
{
    data = member;
    bool isPlayer = member.userID == PlayerData::UserID();
    ownBack->SetActive(isPlayer);
    avatarComponent->ShowAvatar(member.avatarIcon, member.avatarUrl);
    bool hasMenu = !isPlayer && !Event_OnAvatarClick.Empty();  // members of other alliances have none
    avatarComponent->avatarButton->interactable = hasMenu;
    nameText->SetText(engine::RichText::Escape(member.userName));
    vipImage->node->SetActive(member.vipLevel > 0);
    vipImage->sprite = SharedLooks::GetVipSprite(member.vipLevel);
    levelText->SetText(Format("LV.{0}", member.level));

    auto grade = RaidGrades::GetPlunderGrade(member.trophyCount);
    gradeImage->sprite = grade.badge;
    gradeText->SetText(grade.numeral);
    trophyText->SetText(Format("{0}", member.trophyCount));
    leagueIcon->sprite = SharedLooks::GetLeagueIcon(member.leagueIcon);
    contributionText->SetText(SharedTexts::IntToString(float(member.donateValue)));

    constexpr int32_t leaderText = 25500019, memberText = 25500020;
    postText->SetText(member.IsLeader() ? leaderText : memberText);
    postText->SetColor(Color::Hex(member.IsLeader() ? 0xE3944A : 0x94A3B6));

    bool isOnline = isPlayer || member.offlineTime == 0;
    onlineText->node->SetActive(isOnline);
    offlineText->node->SetActive(!isOnline);
    if (isOnline) onlineText->SetText(Words::JustNow);
    if (!isOnline) offlineText->SetText(TimerMgr::GetTimeString(member.offlineTime));
}
