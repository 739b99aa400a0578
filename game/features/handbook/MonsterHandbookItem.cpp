#include "game/features/handbook/MonsterHandbookItem.h"

#include "game/audio/SoundMgr.h"
#include "game/map/entities/MapObject.h"
#include "game/tables/MapObjectRows.h"
#include "game/ui/CommonItemFrame.h"
#include "game/ui/SharedLooks.h"
#include "game/ui/UIUtil.h"

FIELDS(MonsterHandbookItem, VeliskWrapContentItem, itemButton, mergeButton, commonItemFrame, monsterImage, raityImage,
       mergeButtonImage, nameText, levelText, rarityText, mergeButtonText, fightingPowerValueText, dragonPowerValueText,
       powerPanel)

constexpr int32_t mergeFiveText = 23500019;
constexpr int32_t mergeThreeText = 23500018;

void MonsterHandbookItem::Created()
{
    itemButton->click.Add(this, &MonsterHandbookItem::OnItemButtonClick);
    mergeButton->click.Add(this, &MonsterHandbookItem::OnMergeButtonClick);
}

void MonsterHandbookItem::SetMapObject(Ref<MapObject> monster)
{
    mapObject = monster;
    if (mapObject) Init();
}

void MonsterHandbookItem::Init()
{
    const MapObjectData& row = mapObject->BasicData();
    commonItemFrame->RefreshHandBookItemUI(row.id);
    UIUtil::SetSpritePreserveAspectAndSize(monsterImage, SharedLooks::GetMapObejctSprite(engine::ToText(row.id)),
                                           {110, 110});
    nameText->SetText(engine::RichText::Escape(mapObject->KnownAs()));
    levelText->SetText(Format("LV.{0}", row.level));
    raityImage->sprite = SharedLooks::GetMapobjectQualityIcon(row.rarity);
    rarityText->SetText(SharedLooks::RarityToString(row.rarity));
    rarityText->SetColor(SharedLooks::RarityToOutlineColor(row.rarity));
    if (const MonsterAttributesData* attributes = mapObject->worker.Attributes()) {
        fightingPowerValueText->SetText(engine::ToText(attributes->fightingValue));
        dragonPowerValueText->SetText(engine::ToText(attributes->dragonPower));
    }

    mergeList = MonsterIllustrationMsgModel::GetOneMonsterMergeList(*mapObject);
    mergeButton->node->SetActive(!mergeList.empty());
    powerPanel->SetActive(mergeList.empty());
    bool isLarge = mergeList.size() == 5;
    mergeButtonText->SetText(isLarge ? mergeFiveText : mergeThreeText);
    UIUtil::Tint(mergeButtonImage, Color::Hex(isLarge ? 0x3B5489 : 0x914477));
}

void MonsterHandbookItem::OnItemButtonClick()
{
    if (mapObject) Event_OnItemButtonClick.Raise(*mapObject);
}

void MonsterHandbookItem::OnMergeButtonClick()
{
    SoundMgr::PlayMerge();
    // A copy, because the panel may refill this row while the handler runs, which changes mergeList.
    Event_OnMergeButtonClick.Raise(MonsterIllustrationMsgModel::Monsters(mergeList));
}
