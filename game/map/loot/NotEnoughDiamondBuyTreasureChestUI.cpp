#include "game/map/loot/NotEnoughDiamondBuyTreasureChestUI.h"

#include "game/core/PlayerData.h"
#include "game/core/SharedTexts.h"
#include "game/presentation/AnimMgr.h"
#include "game/purse/ComUtil.h"
#include "game/purse/ShopWindow.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "game/ui/UIUtil.h"

COMPONENT(NotEnoughDiamondBuyTreasureChestUI)

constexpr int32_t mayContainText = 22800002;

void NotEnoughDiamondBuyTreasureChestUI::OnCreate()
{
    buyTreasureButton->click.Add(this, &NotEnoughDiamondBuyTreasureChestUI::Buy);
    AnimMgr::PlayRayRotationAnimation(
        {.light1 = bgLight1, .light2 = bgLight2, .light3 = bgLight3, .item = treasureIconImage->node});
}

void NotEnoughDiamondBuyTreasureChestUI::Open(const TapEventData& chest, std::function<void()> buyTreasure)
{
    using Dialog = NotEnoughDiamondBuyTreasureChestUI;
    auto* dialog = UIMgr::ShowUI<Dialog>(UIDef::NotEnoughDiamondBuyTreasureChestUI);
    if (!dialog) return;
    dialog->Event_BuyTreasure = std::move(buyTreasure);
    dialog->Fill(chest);
}

void NotEnoughDiamondBuyTreasureChestUI::Fill(const TapEventData& row)
{
    const MapObjectData* reward = TableDataMgr::GetSingleMapObjectData(row.showReward);
    NotEnoughDesText->SetText(mayContainText, reward ? L10NMgr::GetText(reward->name) : "");
    needMount = row.needDiamond;
    needDiamondMountText->SetText(Format("{0} {1}", ComUtil::Expression_Gem, row.needDiamond));
    ComUtil::SetCurrencyCount(DirectModificationDataID::Gem, row.needDiamond, needDiamondMountText, PriceLook::Raid);
    discountMountText->SetText(SharedTexts::Percent(-row.discount));
    discountMountText->node->Parent()->SetActive(row.discount != 0);
    UIUtil::SetSpritePreserveAspectAndSize(treasureIconImage, ComUtil::GetSprite(row.id), {142, 119});
}

void NotEnoughDiamondBuyTreasureChestUI::Buy()
{
    auto buy = std::exchange(Event_BuyTreasure, nullptr);
    if (PlayerData::CurrentGem() < needMount) {
        Hide();
        return ShopWindow::Open(ShopTag::PaidGoodsShop);
    }
    ShrinkAway();
    if (buy) buy();
}
