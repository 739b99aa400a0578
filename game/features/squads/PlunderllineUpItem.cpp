#include "game/features/squads/PlunderllineUpItem.h"

#include "game/tables/MapObjectRows.h"
#include "game/ui/CommonItemFrame.h"
#include "game/ui/SharedLooks.h"
#include "game/ui/UISpriteAtlasMgr.h"

FIELDS(PlunderllineUpItem, engine::VeliskWrapContentItem, itemButton, itemTransform, gradeImage, iconImage, nameText,
       levelText, maskImage)

void PlunderllineUpItem::Created()
{
    itemButton->click.Add(this, [this] {
        // A copy, because the page redraws its list meanwhile, which may put another dragon into this cell.
        if (!isMember) Event_ClickItem.Raise(LineUpDragon(data));
    });
}

void PlunderllineUpItem::Show(const LineUpDragon& dragon, bool member)
{
    data = dragon;
    isMember = member;
    auto* cell = itemButton->node->Find("ButtonAnimation")->Get<Image>();
    cell->sprite = UISpriteAtlasMgr::LoadSprite(dragon ? "monster_bg_1" : "empty_item", AtlasDef::Invade);
    cell->SetColor(dragon ? Color() : Color::Hex(0xA27F55));
    itemTransform->SetActive(bool(dragon));
    if (!dragon) return;
    gradeImage->RefreshUI(dragon->objectdata->id, {.monsterAvatar = true, .playAnimation = true});
    nameText->SetText(engine::RichText::Escape(dragon->monsterName));
    levelText->SetText(std::to_string(dragon->objectdata->level));
    iconImage->sprite = SharedLooks::GetMonsterAvatar(dragon->objectdata->id);
    maskImage->node->SetActive(member);
}
