#pragma once
#include "engine/Names.h"
#include "engine/ui/VeliskWrapContentItem.h"
#include "game/features/boss-war/AllianceDamageRankingModel.h"

class AvatarComponent;
class MailRewardItem;

// A row in a ranking by damage: a member or an alliance, with the rewards for this place.
class AlliaceDamageRankingItem : public engine::VeliskWrapContentItem {
public:
    void Bind(Binder& binder) override;
    void Show(const AllianceDamageRankingItemData& data, AllianceDamageRankingType type);

private:
    Image *lineBack = nullptr, *rankImage = nullptr;
    Label* rankText = nullptr;
    AvatarComponent* avatarComponent = nullptr;
    Image* leagueIcon = nullptr;
    Label *nameText = nullptr, *hurtText = nullptr;
    std::vector<MailRewardItem*> rewardTranList;
};
