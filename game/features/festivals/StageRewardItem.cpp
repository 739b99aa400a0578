#include "game/features/festivals/StageRewardItem.h"

#include "game/map/widgets/MapObjectMsgUI.h"
#include "game/ui/CommonItemFrame.h"
#include "game/ui/SharedLooks.h"

FIELDS(StageRewardItem, Component, rewardFrame, rewardButton, rewardIcon, rewardCount, needCount, received)

void StageRewardItem::Created()
{
    rewardButton->click.Add(this, [this] { MapObjectMsgUI::Open(rewardID); });
}

void StageRewardItem::SetData(int32_t needed, int32_t reward, int32_t count)
{
    rewardID = reward;
    for (Image* icon : rewardIcon) icon->sprite = SharedLooks::GetMonsterAvatar(reward);
    rewardCount->SetText(count > 1 ? Format("x{0}", count) : "");
    needCount->SetText(engine::ToText(needed));
    rewardFrame->RefreshUI(reward, {.monsterAvatar = true});
}

void StageRewardItem::SetReceived(bool isReceived) { received->SetActive(isReceived); }
