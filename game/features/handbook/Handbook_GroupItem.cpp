#include "game/features/handbook/Handbook_GroupItem.h"

#include "game/features/handbook/HandbookData.h"
#include "game/tables/HandbookRows.h"
#include "game/ui/UISpriteAtlasMgr.h"

FIELDS(Handbook_GroupItem, HandbookItem, unlockBackground, fingueImage_1, fingueImage_2, countText, lockedTag)

void Handbook_GroupItem::SetData(std::shared_ptr<Handbook_GroupData> group)
{
    data = std::move(group);
    RefreshUI();
}

void Handbook_GroupItem::RefreshUI()
{
    int32_t id = data->TableData().id;
    itemImage->sprite = UISpriteAtlasMgr::LoadSprite(Format("handbook_kind_{0}", id));
    unlockBackground->sprite = UISpriteAtlasMgr::LoadSprite(Format("handbook_bg_{0}", id));
    fingueImage_1->sprite = UISpriteAtlasMgr::LoadSprite(Format("handbook_fingue_{0}1", id));
    fingueImage_2->sprite = UISpriteAtlasMgr::LoadSprite(Format("handbook_fingue_{0}2", id));
    nameText->SetText(data->TableData().name);
    countText->SetText(Format("{0}/{1}", data->UnlockedCount(), data->TotalCount()));
    lockedTag->SetActive(data->Status() == HandbookStatus::Locked);
    ShowFace(data->Status());
}
