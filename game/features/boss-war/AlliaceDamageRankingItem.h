#pragma once
#include "engine/Names.h"
#include "engine/ui/VeliskWrapContentItem.h"
#include "game/features/boss-war/AllianceDamageRankingModel.h"

class AvatarComponent;
class MailRewardItem;

// A place in one of the alliance's rankings, with what it brings.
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
