#include "game/map/widgets/SkipTimeUICtrl.h"

#include "game/core/PlayerData.h"
#include "game/map/entities/MapObject.h"
#include "game/map/entities/MapRegistry.h"
#include "game/purse/ComUtil.h"
#include "game/purse/ShopWindow.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/ShopRows.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

COMPONENT(SkipTimeUICtrl)

constexpr int32_t wakeDragonsTitle = 22700001, wakeDragonsText = 22700002;
constexpr int32_t finishNowTitle = 22700003, finishNowText = 22700004;

void SkipTimeUICtrl::Offer(MapObject& object)
{
    if (auto* panel = UIMgr::ShowUI<SkipTimeUICtrl>(UIDef::SkipTimeUI)) panel->Fill(object);
}

void SkipTimeUICtrl::OnCreate() { gemButton->click.Add(this, &SkipTimeUICtrl::OnGemButtonClick); }

void SkipTimeUICtrl::Fill(MapObject& object)
{
    currentMapObject = &object;
    bool isHome = currentMapObject->ObjectType() == MapObject::SleepBuilding_ObjectType;
    titleText->SetText(isHome ? wakeDragonsTitle : finishNowTitle);
    contentText->SetText(isHome ? std::string(ComUtil::Expression_Warning_1) + " " + L10NMgr::GetText(wakeDragonsText)
                                : L10NMgr::GetText(finishNowText));
    const BuildShopData* built = currentMapObject->foundation.FoundationData();
    picture->sprite = ComUtil::GetSprite(built ? built->buildingID : currentMapObject->Id());
    ShowPrice(Price());
}

void SkipTimeUICtrl::OnHide()
{
    UIBase::OnHide();
    currentMapObject = {};
}

void SkipTimeUICtrl::Update()
{
    // The price's colour shows whether the player can pay. Gems may have been bought in the shop meanwhile.
    ComUtil::SetCurrencyCount(DirectModificationDataID::Gem, shownPrice, gemCount);
    // Players without a house for dragons are still in the tutorial.
    tutorialFinger->SetActive(MapRegistry::GetMapObjectEntityCountByObjectType(MapObject::SleepBuilding_ObjectType) <
                              1);
}

// The price in gems; 0 if there is nothing left to skip.
int32_t SkipTimeUICtrl::Price() const
{
    if (!currentMapObject) return 0;
    if (const BuildShopData* built = currentMapObject->foundation.FoundationData()) return built->skipNeedDiamond;
    const SleepBuilding& home = currentMapObject->sleepBuilding;
    return home.CalculateSkipSleepTimeGem(int32_t(home.GetSkipTimeRecoverMonsters().size()));
}

void SkipTimeUICtrl::ShowPrice(int32_t price)
{
    shownPrice = price;
    gemCount->SetText(engine::ToText(price));
}

void SkipTimeUICtrl::OnGemButtonClick()
{
    const int32_t price = Price(), readPrice = shownPrice;
    ShowPrice(price);
    if (price > readPrice) return;  // more dragons sleep there now: the player has to see the new price first
    if (PlayerData::CurrentGem() < price) {
        ShopWindow::Open(ShopTag::PaidGoodsShop);
        return;
    }
    if (price > 0) {
        if (currentMapObject->foundation.FoundationData()) {
            currentMapObject->foundation.BuildSucceed(true);
        } else {
            currentMapObject->sleepBuilding.RequestServer_SkipSleepTime();
        }
    }
    Hide();
}
