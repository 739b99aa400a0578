#include "game/features/evolution/EvolutionListItem.h"

#include "game/features/evolution/EvolutionModel.h"
#include "game/purse/ComUtil.h"
#include "game/tables/HandbookRows.h"
#include "game/ui/CommonItemFrame.h"
#include "game/ui/UIUtil.h"

FIELDS(EvolutionListItem, VeliskWrapContentItem, selectButton, avatarBox, icon, selectTip, readyTip)

void EvolutionListItem::Created()
{
    selectButton->click.Add(this, [this] { Event_SelectEvolutionItem.Raise(Index()); });
}

void EvolutionListItem::SetData(const EvolutionMonsterData& data)
{
    avatarBox->RefreshUI(data.evolveData->icon);
    UIUtil::SetSpritePreserveAspectAndSize(icon, ComUtil::GetSprite(data.evolveData->icon), {100, 100});
    selectTip->SetActive(Index() == EvolutionModel::CurrentSelectIndex());
    readyTip->SetActive(EvolutionModel::IsReady(data));
}
