#include "game/features/handbook/MapObjectDetail.h"

#include "engine/scene/Area.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/core/Debug.h"
#include "game/core/GlobalVariable.h"
#include "game/features/handbook/HandbookUICtrl.h"
#include "game/map/entities/MapObject.h"
#include "game/map/MapMgr.h"
#include "game/map/widgets/FoldingPlaque.h"
#include "game/presentation/VFXMgr.h"
#include "game/purse/ComUtil.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/ui/CommonItemFrame.h"
#include "game/ui/SharedLooks.h"

COMPONENT(MapObjectDetail)

namespace {

constexpr int32_t fullText = 21100002;
// The value of MapObjectData::canSell for objects that can be sold on the island. In chapters and festivals they
// can only be destroyed.
constexpr int32_t destroyable = 1;

std::string PlaceHere() { return InChapter() ? "LevelModel" : InFestival() ? "EventTemplate" : "MainUI"; }

}  // namespace

void MapObjectDetail::Created()
{
    content->node->area->SetPivot({0, 0.5f}, engine::Area::Keep::Place);  // the plaque folds towards its button
    directionIcon->SetAngles({0, 0, 180});
    backButton->click.Add(this, [this] { FoldingPlaque::Turn(content, directionIcon); });
    destroyButton->click.Add(this, &MapObjectDetail::OnDestroyButtonClick);
    handbookButton->click.Add(this, &MapObjectDetail::OnHandbookButtonClick);
    MapMgr::Event_MapObjectRemove().Add(this, [this](MapObject* removed) {
        if (removed == selectedMapObject.Get()) ShowItemDetailInformation(nullptr);
    });
    ShowItemDetailInformation(nullptr);
}

void MapObjectDetail::ShowItemDetailInformation(MapObject* mapObject)
{
    selectedMapObject = mapObject;
    FoldingPlaque::SetTall(content, mapObject != nullptr);
    haveObject->SetActive(mapObject != nullptr);
    noObject->SetActive(!mapObject);
    if (!mapObject) return;

    const MapObjectData& row = mapObject->BasicData();
    objectName->SetText(row.name);
    objectRariryText->SetText(L10NMgr::Level(row.level));
    // Dragons do not tire in chapters and festivals.
    const bool isDragon = mapObject->IsMonster();
    const std::string stamina = Format("{0}<#98C74F>{1}", L10NMgr::GetText(Words::Stamina), L10NMgr::GetText(fullText));
    FoldingPlaque::Describe(objectDes, isDragon ? stamina : L10NMgr::GetText(row.describe), isDragon);
    objectImage->sprite = ComUtil::GetSprite(row.id);
    itemFrame->RefreshUI(row.id, {.playAnimation = true});
    objectRarityIcon->sprite = SharedLooks::GetMapobjectQualityIcon(row.rarity);
    destroyButton->node->SetActive(row.canSell == destroyable);
    handbookButton->node->SetActive(mapObject->HandBook() != Handbook::None && !InFestival());
    FoldingPlaque::FitWords(words, {handbookButton, destroyButton});
}

void MapObjectDetail::OnHandbookButtonClick()
{
    if (!selectedMapObject) return;
    AnalyticsModel::UserDefineEvent(SelfEvent::CLICK_OBJECT_DETAIL_ILLUSTRATION_BUTTON, PlaceHere());
    HandbookUICtrl::Open(selectedMapObject->Id());
}

void MapObjectDetail::OnDestroyButtonClick()
{
    if (InFestival()) Debug::Log("在关卡中删除物品的按钮被点击");
    if (!selectedMapObject) return;
    // A dragon first lays down what it carries.
    if (selectedMapObject->IsMonster()) selectedMapObject->SwitchStatusToIdle();
    VFXMgr::PlayBatterballVFX(selectedMapObject->node->WorldPosition(), "MapEffect");
    MapMgr::RemoveMapObjectEntity(*selectedMapObject);
}
