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

namespace {

constexpr int32_t keepItText = 23200004;
constexpr int32_t sellItText = 23200001, sellsForGoldText = 23200002, sellText = 23200003;
constexpr int32_t sweepItAwayText = 23200008, bringsNothingText = 23200009, sweepAwayText = 23200010;
constexpr int32_t restLostText = 23200011, fullText = 23200012;

}  // namespace

void SellGoodWindowUI::OnCreate()
{
    cancelButtonText->SetText(L10NMgr::GetText(keepItText));
    cancelButton->click.Add(this, [this] { HideWith(panel); });
    okButton->click.Add(this, [this] {
        MapObject* object = std::exchange(sellingMapObject, {}).Get();
        if (object && ObjectSale::CanPartWith(*object)) {  // it may be the island's last dragon or bed by now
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
    titleText->SetText(L10NMgr::GetText(bringsGold ? sellItText : sweepItAwayText));
    okButtonText->SetText(L10NMgr::GetText(bringsGold ? sellText : sweepAwayText));
    std::string words = Format(L10NMgr::GetText(bringsGold ? sellsForGoldText : bringsNothingText),
                               L10NMgr::GetText(row.name), Format("<color=#914477>{0}</color>", row.price));
    const int32_t gold = ObjectSale::GoldFor(object);
    if (bringsGold && gold < row.price) words += Format(L10NMgr::GetText(gold > 0 ? restLostText : fullText), gold);
    desText->SetText(words);
    iconImage->sprite = Sprites::Find(engine::ToText(row.id));
    PlayUIAnimation(panel, UIAnimationEnum::Appear);
}
