#include "game/features/evolution/EvolutionMonsterShowItem.h"

#include "game/map/widgets/MapObjectMsgUI.h"
#include "game/presentation/AnimMgr.h"
#include "game/presentation/TipFly.h"
#include "game/purse/ComUtil.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/CommonItemFrame.h"
#include "game/ui/UIUtil.h"

FIELDS(EvolutionMonsterShowItem, Component, commonItemFrame, iconImage, ready, missing, showLevelText,
       showLevelOrCountText, itemBeClick)

void EvolutionMonsterShowItem::Created()
{
    itemBeClick->click.Add(this, [this] { MapObjectMsgUI::Open(id); });
}

void EvolutionMonsterShowItem::InitData(const Item& item, int32_t count)
{
    id = item.id;
    commonItemFrame->RefreshUI(id);
    const MapObjectData* row = TableDataMgr::GetSingleMapObjectData(id);
    const float side = row ? 80 : 65;
    UIUtil::SetSpritePreserveAspectAndSize(iconImage, ComUtil::GetSprite(id), {side, side});
    constexpr int32_t levelWords = 31400007;
    showLevelText->SetText(row ? L10NMgr::GetText(levelWords, row->level) : "");

    bool isReady = count >= item.count;
    ready->SetActive(isReady);
    missing->SetActive(!isReady);
    showLevelOrCountText->SetText(Format(isReady ? "{0}/{1}" : "<color=#FF4D62>{0}</color>/{1}", count, item.count));
}

void EvolutionMonsterShowItem::FlyTo(Vec3 place)
{
    AnimMgr::PlayTipFlyAnimation(
        {.startPos = iconImage->node->WorldPosition(), .iconName = Format("{0}", id), .endPos = place});
}
