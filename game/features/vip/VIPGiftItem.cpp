#include "game/features/vip/VIPGiftItem.h"

#include "game/ui/CommonItemFrame.h"
#include "game/ui/UISpriteAtlasMgr.h"
#include "game/ui/UIUtil.h"

FIELDS(VIPGiftItem, engine::VeliskWrapContentItem, frame, iconButton, iconImage, mountText)

void VIPGiftItem::Created()
{
    iconButton->click.Add(this, [this] { Event_IconButtonClick.Raise(data.id); });
}

void VIPGiftItem::SetData(const VIPModel::PrivilegeGiftData& gift)
{
    data = gift;
    frame->RefreshUI(gift.id);
    UIUtil::SetSpritePreserveAspectAndSize(iconImage, UISpriteAtlasMgr::LoadSprite(gift.id), {80, 80});
    mountText->SetText(Format("x{0}", gift.mount));
}
