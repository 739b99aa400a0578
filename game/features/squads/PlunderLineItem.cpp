#include "game/features/squads/PlunderLineItem.h"

#include "game/tables/MapObjectRows.h"
#include "game/ui/CommonItemFrame.h"
#include "game/ui/SharedLooks.h"

FIELDS(PlunderLineItem, Component, plunderlLineItem, choiceButton, gradeImage, iconImage, nameText, levelText)

void PlunderLineItem::Created()
{
    choiceButton->click.Add(this, [this] {
        LineUpDragon leaving = data;
        SetData(nullptr);
        if (leaving) Event_CancelLineUp.Raise(leaving);
    });
}

void PlunderLineItem::SetData(const LineUpDragon& dragon)
{
    data = dragon;
    plunderlLineItem->SetActive(bool(dragon));
    if (!dragon) return;
    nameText->SetText(engine::RichText::Escape(dragon->monsterName));
    levelText->SetText(std::to_string(dragon->objectdata->level));
    iconImage->sprite = SharedLooks::GetMonsterAvatar(dragon->objectdata->id);
    gradeImage->RefreshUI(dragon->objectdata->id, {.monsterAvatar = true, .playAnimation = true});
}
