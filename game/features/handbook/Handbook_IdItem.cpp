#include "game/features/handbook/Handbook_IdItem.h"

#include "game/features/handbook/HandbookData.h"
#include "game/map/entities/MapObjectIds.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/SharedLooks.h"
#include "game/ui/UISpriteAtlasMgr.h"

FIELDS(Handbook_IdItem, HandbookItem, contentObject, unlockBackground, rarityIcon, levelText, newUnlockVFX, shadows,
       nextImage, monsterDes, dragonPower, combatPower, otherDes, describeText)

void Handbook_IdItem::SetData(std::shared_ptr<Handbook_IdData> entry)
{
    data = std::move(entry);
    RefreshUI();
}

void Handbook_IdItem::RefreshUI()
{
    const MapObjectData& row = data->TableData();
    unlockBackground->sprite = UISpriteAtlasMgr::LoadSprite(Format("handbook_bg_{0}", row.illustration));
    nextImage->SetActive(!data->IsLast() && TableDataMgr::GetSingleMergeEventData(row.id));
    ShowPicture(row.id);
    nameText->SetText(L10NMgr::GetText(row.name));
    rarityIcon->sprite = SharedLooks::GetMapobjectQualityIcon(row.rarity);
    levelText->SetText(Format(L10NMgr::GetText(23400010), row.level));

    bool isMonster = row.illustration == int32_t(Handbook::Monster) && row.detachGrid;
    const auto* monster = isMonster ? TableDataMgr::GetSingleMonsterAttributesData(row.id) : nullptr;
    monsterDes->SetActive(monster);
    otherDes->SetActive(!monster);
    if (monster) {
        dragonPower->SetText(Format("{0} {1}", L10NMgr::GetText(Words::DragonPower), monster->dragonPower));
        combatPower->SetText(Format("{0} {1}", L10NMgr::GetText(Words::Strength), monster->fightingValue));
    } else {
        describeText->SetText(L10NMgr::GetText(row.describe));
    }
    newUnlockVFX->SetActive(false);
    ShowFace(data->Status());
}

void Handbook_IdItem::FlipToFront()
{
    canClickContent->SetActive(false);
    unlockContent->SetActive(true);
    newUnlockVFX->SetActive(true);
}

void Handbook_IdItem::FlipToBack()
{
    canClickContent->SetActive(true);
    unlockContent->SetActive(false);
}

void Handbook_IdItem::ShowShadow()
{
    for (Node* shadow : shadows) shadow->SetActive(true);
}

void Handbook_IdItem::HideShadow()
{
    for (Node* shadow : shadows) shadow->SetActive(false);
}
