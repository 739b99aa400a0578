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
    cancelButtonText->SetText(L10NMgr::GetText(23200004));
    cancelButton->click.Add(this, [this] { HideWith(panel); });
    okButton->click.Add(this, [this] {
        MapObject* object = std::exchange(sellingMapObject, {}).Get();
        if (object && ObjectSale::CanPartWith(*object)) {  // others may have gone since it was asked
            ObjectSale::BringsGold(*object) ? ObjectSale::Sell(*object) : ObjectSale::Destroy(*object);
        }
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
    const bool bringsGold = ObjectSale::BringsGold(object);
    titleText->SetText(L10NMgr::GetText(bringsGold ? 23200001 : 23200008));
    okButtonText->SetText(L10NMgr::GetText(bringsGold ? 23200003 : 23200010));
    std::string words = Format(L10NMgr::GetText(bringsGold ? 23200002 : 23200009), L10NMgr::GetText(row.name),
                               Format("<color=#914477>{0}</color>", row.price));
    const int32_t gold = ObjectSale::GoldFor(object);
    if (bringsGold && gold < row.price) words += Format(L10NMgr::GetText(gold > 0 ? 23200011 : 23200012), gold);
    desText->SetText(words);
    iconImage->sprite = Sprites::Find(engine::ToText(row.id));
    PlayUIAnimation(panel, UIAnimationEnum::Appear);
}
