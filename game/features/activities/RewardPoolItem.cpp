#include "game/features/activities/RewardPoolItem.h"

#include "game/map/widgets/MapObjectMsgUI.h"
#include "game/purse/ComUtil.h"
#include "game/ui/UIUtil.h"

FIELDS(RewardPoolItem, Component, rewardPoolItem, iconImage, mountText)

void RewardPoolItem::Created()
{
    rewardPoolItem->click.Add(this, [this] {
        constexpr int32_t firstSpecialItem = 11;  // lower ids are currencies
        if (itemId >= firstSpecialItem) MapObjectMsgUI::Open(itemId);
    });
}

void RewardPoolItem::Init(const CommonRewardData& reward)
{
    itemId = reward.rewardID;
    mountText->SetText(Format("x{0}", reward.rewardCount));
    UIUtil::SetSpritePreserveAspectAndSize(iconImage, ComUtil::GetSprite(itemId), {70, 70});
}
