#include "game/features/chapters/MagicBook.h"

#include "game/core/GlobalVariable.h"
#include "game/features/chapters/ChapterRecords.h"
#include "game/map/entities/MapObject.h"
#include "game/presentation/AnimMgr.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

FIELDS(MagicBook, Speciality)

void MagicBook::OnTake()
{
    const ChapterRecords::Record chapter = InChapter() ? ChapterRecords::CurrentChapterInfo() : nullptr;
    node->Get<MapObject>()->tip.SetShouldShowGodTip(chapter && !chapter->is_ancient_god);
}

void MagicBook::Tapped()
{
    auto& book = *node->Get<MapObject>();
    AnimMgr::PlayClickAnimation(book.EntityNode());
    UIMgr::ShowUI(UIDef::AncientGodGuideUI);
    book.tip.SetShouldShowGodTip(false);
    if (InChapter()) ChapterRecords::CurrentChapterInfo()->is_ancient_god = 1;
}
