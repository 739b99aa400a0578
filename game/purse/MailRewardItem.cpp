#include "game/purse/MailRewardItem.h"

#include "engine/scene/Area.h"
#include "game/map/widgets/MapObjectMsgUI.h"
#include "game/purse/ComUtil.h"
#include "game/ui/CommonItemFrame.h"
#include "game/ui/SharedLooks.h"
#include "game/ui/UIUtil.h"

COMPONENT(MailRewardItem)

void MailRewardItem::Created()
{
    room = icon->node->area->Size();
    itemButton->click.Add(this, [this] { MapObjectMsgUI::Open(id); });
}

void MailRewardItem::Show(const CommonRewardData& reward, bool isReceive)
{
    id = reward.rewardID;
    frame->RefreshUI(id, {.playAnimation = true});
    UIUtil::SetSpritePreserveAspectAndSize(icon, ComUtil::GetSprite(id), room);
    icon->look = isReceive ? SharedLooks::GetGreyMaterial() : nullptr;
    countText->SetText(Format("x{0}", reward.rewardCount));
    receivedMark->SetActive(isReceive);
}
