#include "game/features/activities/PurchaseSpecialItemUICtrl.h"

#include "engine/core/Time.h"
#include "engine/ui/Canvas.h"
#include "game/core/PlayerData.h"
#include "game/features/activities/SpecialGoodsItem.h"
#include "game/features/activities/SpecialGoodsModel.h"
#include "game/presentation/CommonObjectMgr.h"
#include "game/presentation/GetObjectUICtrl.h"
#include "game/purse/ComUtil.h"
#include "game/purse/GemBar.h"
#include "game/purse/ShopWindow.h"
#include "game/tables/CommonRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

FIELDS(PurchaseSpecialItemUICtrl, UIBase, gemBar, itemArray, currencyImage, currencyCount)

void PurchaseSpecialItemUICtrl::OnCreate()
{
    gemBar->Event_OnClick.Add(this, [] { ShopWindow::Open(ShopTag::PaidGoodsShop); });
    for (SpecialGoodsItem* item : itemArray) {
        item->Event_OnPurchaseButtonClick.Add(this, &PurchaseSpecialItemUICtrl::Buy);
    }
    PlayerData::Event_DiamondChange().Add(this, [this](int32_t) {
        if (node->IsActive()) RefreshUI(false);
    });
}

void PurchaseSpecialItemUICtrl::Open(int32_t itemId)
{
    if (auto* panel = UIMgr::ShowUI<PurchaseSpecialItemUICtrl>(UIDef::PurchaseSpecialItemUI)) panel->Fill(itemId);
}

void PurchaseSpecialItemUICtrl::Fill(int32_t itemId)
{
    id = itemId;
    playing = false;
    RefreshUI(true);
}

void PurchaseSpecialItemUICtrl::RefreshUI(bool playAnimation)
{
    const VariableData* goods = TableDataMgr::GetSingleVariableData(id);
    size_t offers = goods ? std::min({goods->cost.size(), goods->lootNum.size(), itemArray.size()}) : 0;
    for (size_t i = 0; i < itemArray.size(); i++) {
        itemArray[i]->node->SetActive(i < offers);
        if (i < offers) itemArray[i]->RefreshUI(*goods, int32_t(i), playAnimation);
    }
    gemBar->RefreshValueWithoutAnimation();
    currencyImage->sprite = ComUtil::GetSprite(id);
    currencyCount->SetText(Format("{0}", ComUtil::GetDirectModificationDataCount(id)));
}

void PurchaseSpecialItemUICtrl::Buy(int32_t offer)
{
    // The panel opens under a finger that taps for another draw of the lottery, so taps count only after a second.
    constexpr double pause = 1;
    if (playing || engine::Time::RealTime() < engine::Canvas::Of(*node)->ShownAt() + pause) return;
    auto bought = [this](int32_t item, int32_t count) {
        playing = true;
        CommonObjectMgr::GetObjectCtrl()->ShowUI({{.id = item, .count = count}},
                                                 engine::Alive(this, [this] { playing = false; }));
        RefreshUI(false);
    };
    bool isAffordable = SpecialGoodsModel::Buy(id, offer, engine::Alive(this, bought));
    if (!isAffordable) ShopWindow::Open(ShopTag::PaidGoodsShop);
}
