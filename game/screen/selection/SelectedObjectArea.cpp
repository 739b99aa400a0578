#include "engine/Names.h"
#include "engine/scene/Area.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/features/handbook/HandbookUICtrl.h"
#include "game/map/entities/MapObject.h"
#include "game/map/input/ClickObjectMgr.h"
#include "game/map/MapMgr.h"
#include "game/map/widgets/FoldingPlaque.h"
#include "game/purse/ComUtil.h"
#include "game/screen/selection/ObjectSale.h"
#include "game/screen/selection/SellGoodWindowUI.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/ui/CommonItemFrame.h"
#include "game/ui/SharedLooks.h"
#include "game/ui/UIUtil.h"

// The plaque at the bottom of the main screen. It describes the map object that the player has selected, and has
// buttons to look the object up in the handbook, to sell it or to destroy it.
class SelectedObjectArea : public Component {
public:
    void Created() override;
    void Update() override;

private:
    void ShowItemDetailInformation(MapObject* object);
    void OnMapObjectDetailToggleButtonClick();
    void OnSelectedHandbookButtonClick();
    void OnSellObjectButtonClick();
    void OnDestroyObjectButtonClick();

    Group* FIELD(mapObjectDetailContainer);
    Node* FIELD(words);  // name and description; their width depends on how many buttons are shown
    CommonItemFrame* FIELD(itemFrame);
    Image* FIELD(itemImage);
    Label *FIELD(mapObjectNameText), *FIELD(qualityLevelText), *FIELD(mapObjectDescText);
    Image* FIELD(mapobjectQuality);
    Node* FIELD(noTap);                 // shown while nothing is selected
    Label* FIELD(mapObjectNoDescText);  // shown while nothing is selected
    Button *FIELD(selectedHandbookButton), *FIELD(sellObjectButton), *FIELD(destoryObjectButton);
    Label *FIELD(sellObjectText), *FIELD(sellObjectPriceText);
    Button* FIELD(mapObjectDetailToggle);
    Node* FIELD(mapObjectDetailToggleArrow);

    Ref<MapObject> selectedMapObject;
};
COMPONENT(SelectedObjectArea)

namespace {

enum CanSell { Keep, Sell, Destroy };  // values of MapObjectData::canSell

std::string Describe(const MapObject& object)
{
    if (!object.IsMonster()) return L10NMgr::GetText(object.BasicData().describe);
    int32_t left = object.worker.CurrentAP();
    return Format(left ? "{0}<#98C74F>{1}/{2}" : "{0}<#B70804>{1}/{2}", L10NMgr::GetText(Words::Stamina), left,
                  object.worker.APCeiling());
}

}  // namespace

void SelectedObjectArea::Created()
{
    // The details shrink towards their toggle button.
    mapObjectDetailContainer->node->area->SetPivot({0, 0.5f}, engine::Area::Keep::Place);
    mapObjectDetailToggleArrow->SetAngles({0, 0, 180});
    mapObjectDetailToggle->click.Add(this, &SelectedObjectArea::OnMapObjectDetailToggleButtonClick);
    selectedHandbookButton->click.Add(this, &SelectedObjectArea::OnSelectedHandbookButtonClick);
    sellObjectButton->click.Add(this, &SelectedObjectArea::OnSellObjectButtonClick);
    destoryObjectButton->click.Add(this, &SelectedObjectArea::OnDestroyObjectButtonClick);

    ClickObjectMgr::Event_ClickObject().Add(this,
                                            [this](Vec2, MapObject* object) { ShowItemDetailInformation(object); });
    MapMgr::Event_MapObjectRemove().Add(this, [this](MapObject* removed) {
        if (removed == selectedMapObject.Get()) ShowItemDetailInformation(nullptr);
    });
    ShowItemDetailInformation(nullptr);
}

// A selected dragon goes on working and sleeping, which changes its stamina.
void SelectedObjectArea::Update()
{
    if (selectedMapObject && selectedMapObject->IsMonster()) mapObjectDescText->SetText(Describe(*selectedMapObject));
}

void SelectedObjectArea::ShowItemDetailInformation(MapObject* object)
{
    selectedMapObject = object;
    FoldingPlaque::SetTall(mapObjectDetailContainer, object != nullptr);
    words->SetActive(object != nullptr);
    noTap->SetActive(!object);
    mapObjectNoDescText->node->SetActive(!object);

    static const MapObjectData nothing;
    const MapObjectData& row = object ? object->BasicData() : nothing;
    bool isLootBall = row.objectType == MapObject::OBJECT_TYPE_TROPHY_BALL;
    selectedHandbookButton->node->SetActive(row.illustration != 0);
    sellObjectButton->node->SetActive(row.canSell == CanSell::Sell && !isLootBall);
    destoryObjectButton->node->SetActive(row.canSell == CanSell::Destroy && !isLootBall);
    UIUtil::Paint(sellObjectButton, sellObjectText, ObjectSale::IsOpen() ? "gold" : "grey");
    if (!object) return;
    FoldingPlaque::FitWords(words, {selectedHandbookButton, sellObjectButton, destoryObjectButton});
    mapObjectNameText->SetText(row.name);
    itemFrame->RefreshUI(row.id, {.playAnimation = true});
    itemImage->sprite = ComUtil::GetSprite(row.id);
    mapobjectQuality->sprite = SharedLooks::GetMapobjectQualityIcon(row.rarity);
    qualityLevelText->SetText(Format("LV.{0}", row.level));
    FoldingPlaque::Describe(mapObjectDescText, Describe(*object), object->IsMonster());
    sellObjectPriceText->SetText(Format("<sprite name=icon_coin>{0}", row.price));
}

void SelectedObjectArea::OnMapObjectDetailToggleButtonClick()
{
    bool folds = mapObjectDetailContainer->node->IsActive();
    if (!FoldingPlaque::Turn(mapObjectDetailContainer, mapObjectDetailToggleArrow)) return;
    AnalyticsModel::UserDefineEvent(folds ? SelfEvent::MAINUI_ITEM_DES_HIDE_BUTTON
                                          : SelfEvent::MAINUI_ITEM_DES_SHOW_BUTTON);
}

void SelectedObjectArea::OnSelectedHandbookButtonClick()
{
    if (!selectedMapObject) return;
    AnalyticsModel::UserDefineEvent(SelfEvent::CLICK_OBJECT_DETAIL_ILLUSTRATION_BUTTON, "MAINUI");
    HandbookUICtrl::Open(selectedMapObject->Id());
}

void SelectedObjectArea::OnSellObjectButtonClick()
{
    MapObject* object = selectedMapObject.Get();
    if (!object || !ObjectSale::CheckCanRemove(*object)) return;
    if (object->ObjectType() == MapObject::OBJECT_TYPE_DAILY_CHEST && OnIsland()) {
        AnalyticsModel::UserDefineEvent(SelfEvent::DAILY_RANK_CHEST_ITEM_SELL_BE_BASE_CAMP_VALUE_CHEST_ID,
                                        Format("{0}", object->Id()));
    }
    if (object->BasicData().ensureSale) return SellGoodWindowUI::Open(*object);
    bool hasRoom = PlayerData::CurrentGold() + object->BasicData().price <= PlayerData::GoldCeiling();
    AnalyticsModel::UserDefineEvent(hasRoom ? SelfEvent::BASECAMP_SELL_ITEM : SelfEvent::BASECAMP_DELETE_ITEM,
                                    Format("{0}", object->Id()));
    ObjectSale::Sell(*object);
}

void SelectedObjectArea::OnDestroyObjectButtonClick()
{
    MapObject* object = selectedMapObject.Get();
    if (!object || !ObjectSale::CheckCanRemove(*object)) return;
    destoryObjectButton->node->SetActive(false);
    ObjectSale::Destroy(*object);
}
