#include "game/features/handbook/HandBookReward_RewardItem.h"

#include "game/map/widgets/MapObjectMsgUI.h"
#include "game/purse/ComUtil.h"
#include "game/ui/CommonItemFrame.h"

FIELDS(HandBookReward_RewardItem, Component, itemButton, icon, itemCount, commonItemFrame)

void HandBookReward_RewardItem::Created()
{
    itemButton->click.Add(this, [this] { MapObjectMsgUI::Open(id); });
}

void HandBookReward_RewardItem::InitData(int32_t object, int32_t count)
{
    id = object;
    icon->sprite = ComUtil::GetSprite(id);
    itemCount->SetText(Format("x{0}", count));
    commonItemFrame->RefreshUI(id, {.playAnimation = true});
}
