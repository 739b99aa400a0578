#include "game/map/unlock/MonsterPowerUnlockTipUICtrl.h"

#include "game/map/entities/MapRegistry.h"
#include "game/map/unlock/MapUnlockSlider.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/MapRows.h"
#include "game/tables/ShopRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/UIAnimation.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

FIELDS(MonsterPowerUnlockTipUICtrl, UIBase, animRoot, titleText, desText1, desText2, sliderText, sliderValueImage,
       closeButton)

namespace {

constexpr int32_t powerTooLowTitle = 24100001, everyDragonAddsText = 24100002;
constexpr int32_t mergeDragonsText = 24100003, thenPayText = 24100004;

// Some areas need a purchase or a player level besides dragon power. The player learns that here, not only at the end.
std::string WhatComesNext(const MapUnlockData& area)
{
    if (area.type == MapUnlockDataType::WhateverRechargeOrReachLevel && !MapUnlockSlider::OpensByLevel(area)) {
        return Format(L10NMgr::GetText(Words::OpensTheseCells), area.area.size() / 2, area.purchaseID);
    }
    const PurchaseData* purchase =
        area.type == MapUnlockDataType::RechargeUnlock ? TableDataMgr::GetSinglePurchaseData(area.purchaseID) : nullptr;
    if (purchase) return Format(L10NMgr::GetText(thenPayText), L10NMgr::GetText(purchase->priceText));
    return L10NMgr::GetText(mergeDragonsText);
}

}  // namespace

void MonsterPowerUnlockTipUICtrl::OnCreate()
{
    closeButton->click.Add(this, [this] { Hide(); });
    titleText->SetText(L10NMgr::GetText(powerTooLowTitle));
    desText1->SetText(L10NMgr::GetText(everyDragonAddsText));
}

void MonsterPowerUnlockTipUICtrl::Open(const MapUnlockData& area)
{
    if (auto* panel = UIMgr::ShowUI<MonsterPowerUnlockTipUICtrl>(UIDef::MonsterPowerUnlockTipUI)) panel->Fill(area);
}

void MonsterPowerUnlockTipUICtrl::Fill(const MapUnlockData& area)
{
    desText2->SetText(WhatComesNext(area));
    int32_t power = MapRegistry::BiologicalPower();
    sliderText->SetText(Format("<color=#FFCA28FF>{0}</color>/{1}", power, area.count));
    sliderValueImage->SetValue(area.count > 0 ? float(power) / float(area.count) : 1);
    PlayUIAnimation(animRoot, UIAnimationEnum::Appear);
}
