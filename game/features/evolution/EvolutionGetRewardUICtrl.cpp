#include "game/features/evolution/EvolutionGetRewardUICtrl.h"

#include "game/map/widgets/MonsterStage.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/SharedLooks.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "game/ui/UIUtil.h"

COMPONENT(EvolutionGetRewardUICtrl)

constexpr int32_t levelWords = 21500008;

void EvolutionGetRewardUICtrl::Open(int32_t id)
{
    if (auto* panel = UIMgr::ShowUI<EvolutionGetRewardUICtrl>(UIDef::EvolutionaryGetRewardUI)) panel->Fill(id);
}

void EvolutionGetRewardUICtrl::Fill(int32_t id)
{
    const MapObjectData* row = TableDataMgr::GetSingleMapObjectData(id);
    if (!row) return Hide();
    UIUtil::SetSpritePreserveAspectAndSize(qualityIconImage, SharedLooks::GetMapobjectQualityIcon(row->rarity),
                                           {103.6f, 91});
    desText->SetText(row->name);
    stage->node->SetActive(row->detachGrid);
    rewardIconImage->node->SetActive(!row->detachGrid);
    levelText->node->SetActive(row->detachGrid);
    levelText->SetText(levelWords, row->level);
    if (row->detachGrid) {
        stage->Show(id);
    } else {
        rewardIconImage->sprite = SharedLooks::GetMapObejctSprite(engine::ToText(id));
    }
}
