#include "game/purse/CurrencyNotEnoughUI.h"

#include "game/core/GlobalVariable.h"
#include "game/purse/ComUtil.h"
#include "game/purse/Currency.h"
#include "game/purse/ShopWindow.h"
#include "game/tables/L10NMgr.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

COMPONENT(CurrencyNotEnoughUI)

void CurrencyNotEnoughUI::OnCreate() { gotoShopBtn->click.Add(this, &CurrencyNotEnoughUI::GotoShop); }

void CurrencyNotEnoughUI::Open(int32_t currency)
{
    if (auto* panel = UIMgr::ShowUI<CurrencyNotEnoughUI>(UIDef::CurrencyNotEnoughUI)) panel->Fill(currency);
}

void CurrencyNotEnoughUI::Fill(int32_t currency)
{
    currencyType = currency;
    std::optional<Currency> missing = Currency::Find(currencyType);
    if (!missing) return Hide();
    const int32_t whereToGetMoreText = missing->notEnoughText + 1;
    title->SetText(missing->notEnoughText);
    descibe->SetText(Format("{0} {1}", ComUtil::Expression_Warning_1, L10NMgr::GetText(whereToGetMoreText)));
    gotoShopBtn->node->SetActive(currencyType <= DirectModificationDataID::Gem);  // gold, stone or gems
}

void CurrencyNotEnoughUI::GotoShop()
{
    Hide();
    const bool isSoldForGems = OnIsland() && currencyType != DirectModificationDataID::Gem;
    ShopWindow::Open(isSoldForGems ? ShopTag::CommonShop : ShopTag::PaidGoodsShop, currencyType);
}
