#include "game/screen/selection/SellGoodWindowUI.h"

#include "game/map/entities/MapObject.h"
#include "game/screen/selection/ObjectSale.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/ui/UIAnimation.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

FIELDS(SellGoodWindowUI, UIBase, panel, titleText, desText, iconImage, okButton, cancelButton, okButtonText,
       cancelButtonText)

void SellGoodWindowUI::OnCreate()
{
    titleText->SetText(L10NMgr::GetText(23200001));
    okButtonText->SetText(L10NMgr::GetText(23200003));
    cancelButtonText->SetText(L10NMgr::GetText(23200004));
    cancelButton->click.Add(this, [this] { HideWith(panel); });
    okButton->click.Add(this, [this] {
        if (sellingMapObject) ObjectSale::Sell(*std::exchange(sellingMapObject, {}));
        HideWith(panel);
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
    desText->SetText(Format(L10NMgr::GetText(23200002), L10NMgr::GetText(row.name),
                            Format("<color=#914477>{0}</color>", row.price)));
    iconImage->sprite = Sprites::Find(engine::ToText(row.id));
    PlayUIAnimation(panel, UIAnimationEnum::Appear);
}
