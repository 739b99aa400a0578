#include "game/features/activities/ActivityNormolRewardItem.h"

#include "game/core/ComUtil.h"
#include "game/ui/CommonItemFrame.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

FIELDS(ActivityNormolRewardItem, Component, button, marketAvatarBox, imageIcon, rewardMountText)

void ActivityNormolRewardItem::Created()
{
    button->click.Add(this, [this] { UIMgr::ShowUI(UIDef::MapObjectMsgUI, id); });
}

void ActivityNormolRewardItem::Init(int32_t newId, int32_t count)
{
    id = newId;
    marketAvatarBox->RefreshUI(id);
    imageIcon->sprite = ComUtil::GetSprite(id);
    rewardMountText->SetText(Format("x{0}", count));
}
