#include "game/features/boss-war/AlliaceDamageRankingItem.h"

#include "engine/ui/RichText.h"
#include "game/core/SharedTexts.h"
#include "game/purse/MailRewardItem.h"
#include "game/ui/AvatarComponent.h"
#include "game/ui/RaidGrades.h"
#include "game/ui/SharedLooks.h"

FIELDS(AlliaceDamageRankingItem, engine::VeliskWrapContentItem, lineBack, rankImage, rankText, avatarComponent,
       leagueIcon, nameText, hurtText, rewardTranList)

void AlliaceDamageRankingItem::Show(const AllianceDamageRankingItemData& data, AllianceDamageRankingType type)
{
    const Color medals[] = {Color::Hex(0xFFDC3B), Color::Hex(0xD5DEF1), Color::Hex(0xEC9C62)};
    bool hasMedal = data.index <= int32_t(std::size(medals));
    lineBack->node->SetActive(data.index % 2);
    rankImage->sprite = RaidGrades::GetRankSprite(data.index);
    rankImage->SetColor(hasMedal ? Color() : Color::Hex(0x914478));
    rankText->node->SetActive(!hasMedal);
    rankText->SetText(std::to_string(data.index));
    nameText->SetText(engine::RichText::Escape(data.name));
    hurtText->SetText(SharedTexts::IntToString(float(data.hurtValue)));
    hurtText->SetColor(hasMedal ? medals[data.index - 1] : Color());

    bool isMember = type == AllianceDamageRankingType::Boss;
    avatarComponent->node->SetActive(isMember);
    leagueIcon->node->SetActive(!isMember);
    if (isMember) avatarComponent->ShowAvatar(data.avatarAndFrame, data.avatarUrl);
    if (!isMember) leagueIcon->sprite = SharedLooks::GetLeagueIcon(data.allncIcon);

    for (size_t i = 0; i < rewardTranList.size(); i++) {
        rewardTranList[i]->node->SetActive(i < data.rewardList.size());
        if (i < data.rewardList.size()) rewardTranList[i]->Show(data.rewardList[i], false);
    }
}
