#include "engine/Names.h"
#include "game/core/GlobalVariable.h"
#include "game/features/chapters/ChapterRecords.h"
#include "game/map/entities/MapObject.h"
#include "game/map/entities/Speciality.h"
#include "game/presentation/AnimMgr.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

// The component of the book of the ancient god, who explains a chapter. In a chapter, a sign over the book calls the
// player until he has opened it.
class MagicBook : public Speciality {
public:
    void OnTake() override;
    void Tapped() override;
};
COMPONENT(MagicBook)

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
