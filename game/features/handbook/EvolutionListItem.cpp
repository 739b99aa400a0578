#include "game/features/handbook/EvolutionListItem.h"

#include "game/audio/SoundMgr.h"
#include "game/features/handbook/EvolutionModel.h"
#include "game/purse/ComUtil.h"
#include "game/tables/HandbookRows.h"
#include "game/tables/MapObjectRows.h"
#include "game/ui/CommonItemFrame.h"

FIELDS(EvolutionListItem, VeliskWrapContentItem, selectButton, avatarBox, icon, levelText, selectTip, readyTip)

void EvolutionListItem::Created()
{
    selectButton->click.Add(this, [this] {
        SoundMgr::PlayClickItem();
        Event_SelectEvolutionItem.Raise(Index());
    });
}

void EvolutionListItem::SetData(const EvolutionMonsterData& data)
{
    avatarBox->RefreshUI(data.evolveData->icon);
    icon->sprite = ComUtil::GetSprite(data.evolveData->icon);
    levelText->SetText(engine::ToText(data.objData->level));
    selectTip->SetActive(Index() == EvolutionModel::CurrentSelectIndex());
    readyTip->SetActive(EvolutionModel::IsReady(data));
}
