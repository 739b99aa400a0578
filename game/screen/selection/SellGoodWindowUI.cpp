#include "game/screen/selection/SellGoodWindowUI.h"

#include "game/map/entities/MapObject.h"
#include "game/screen/selection/ObjectSale.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

COMPONENT(SellGoodWindowUI)

constexpr int32_t sellsForGoldText = 23200002;

void SellGoodWindowUI::OnCreate()
{
    okButton->click.Add(this, [this] {
        MapObject* object = std::exchange(sellingMapObject, {}).Get();
        // The object may be the island's last dragon or bed by now.
        if (object && ObjectSale::CheckCanRemove(*object)) ObjectSale::Sell(*object);
        ShrinkAway();
    });
}

void SellGoodWindowUI::Open(MapObject& object)
{
    if (auto* panel = UIMgr::ShowUI<SellGoodWindowUI>(UIDef::SellGoodWindowUI)) panel->Fill(object);
}

void SellGoodWindowUI::Fill(MapObject& object)
{
    sellingMapObject = &object;
    const MapObjectData& row = object.BasicData();
    desText->SetText(sellsForGoldText, L10NMgr::GetText(row.name), Format("<color=#914477>{0}</color>", row.price));
    iconImage->sprite = Sprites::Get(engine::ToText(row.id));
    const bool isSpecialBall = object.IsSpecialBall();
    subIconImage->node->SetActive(isSpecialBall);
    if (isSpecialBall) subIconImage->sprite = Sprites::Get(engine::ToText(object.specialBallContent));
}
