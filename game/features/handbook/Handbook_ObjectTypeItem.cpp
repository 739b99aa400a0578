#include "game/features/handbook/Handbook_ObjectTypeItem.h"

#include "game/features/handbook/HandbookData.h"
#include "game/map/entities/MapObjectIds.h"
#include "game/tables/HandbookRows.h"
#include "game/tables/MapObjectRows.h"
#include "game/ui/UISpriteAtlasMgr.h"

FIELDS(Handbook_ObjectTypeItem, HandbookItem, unlockBackground, countText, shadows)

void Handbook_ObjectTypeItem::SetData(std::shared_ptr<Handbook_ObjectTypeData> type)
{
    data = std::move(type);
    RefreshUI();
}

void Handbook_ObjectTypeItem::RefreshUI()
{
    const ChainTypeData& row = data->TableData();
    unlockBackground->sprite = UISpriteAtlasMgr::LoadSprite(Format("handbook_bg_{0}", row.ilustrationID));
    // A dragon's chain begins with an egg, so the second thing of the chain is shown. Wonders follow the same rule.
    auto part = Handbook(row.ilustrationID);
    size_t face = (part == Handbook::Miracle || part == Handbook::Monster) && data->TotalCount() > 1 ? 1 : 0;
    if (data->TotalCount() > 0) ShowPicture(data->GoodsDataList()[face]->TableData().id);
    nameText->SetText(row.name);
    countText->SetText(Format("{0}/{1}", data->UnlockCount(), data->TotalCount()));
    ShowFace(data->Status());
}
