#include "game/features/chapters/ChapterItem.h"

#include "game/tables/ChapterRows.h"
#include "game/tables/L10NMgr.h"
#include "game/ui/UISpriteAtlasMgr.h"

FIELDS(ChapterItem, engine::VeliskWrapContentItem, outline, itemButton, background, icon, nameText, lockedLogo,
       starGroup, starImages, sliderValue)

void ChapterItem::SetTableData(const LevelData& row)
{
    tabledata = &row;
    nameText->SetText(L10NMgr::GetText(row.name));
    icon->sprite = UISpriteAtlasMgr::LoadSprite(row.imagePath);
}
