#include "game/features/shop/CurrencyNotEnoughUI.h"

#include "game/core/ComUtil.h"
#include "game/core/GlobalVariable.h"
#include "game/core/PlayerModel.h"
#include "game/features/shop/ShopUICtrl.h"
#include "game/tables/L10NMgr.h"
#include "game/ui/UIAnimation.h"

FIELDS(CurrencyNotEnoughUI, UIBase, background, title, descibe, closeBtn, gotoShopBtn, gotoShopText)

namespace {

using Currency = DirectModificationDataID;

int32_t IdOf(const std::any& currency)
{
    const auto* type = std::any_cast<PlayerDataType>(&currency);
    return type ? int32_t(*type) : std::any_cast<int32_t>(currency);
}

// The title's text; the one after it describes.
int32_t TextOf(int32_t currency)
{
    switch (currency) {
        case Currency::Gold:
            return 24400001;
        case Currency::Stone:
            return 24400004;
        case Currency::Gem:
            return 24200001;
        default:
            return 24200101;
    }
}

}  // namespace

void CurrencyNotEnoughUI::OnCreate()
{
    gotoShopText->SetText(L10NMgr::GetText(24200003));
    closeBtn->click.Add(this, [this] { HideWith(background); });
    gotoShopBtn->click.Add(this, &CurrencyNotEnoughUI::GotoShop);
}

void CurrencyNotEnoughUI::OnShow(std::any currency)
{
    int32_t id = currencyType = IdOf(currency);
    if (!Currency::Has(id)) return Hide();
    title->SetText(L10NMgr::GetText(TextOf(id)));
    descibe->SetText(Format("{0} {1}", ComUtil::Expression_Warning_1, L10NMgr::GetText(TextOf(id) + 1)));
    gotoShopBtn->node->SetActive(id <= Currency::Gem);
    PlayUIAnimation(background, UIAnimationEnum::Appear);
}

void CurrencyNotEnoughUI::GotoShop()
{
    Hide();
    ShopUICtrl::Open(OnIsland() && currencyType != Currency::Gem ? ShopTag::CommonShop : ShopTag::PaidGoodsShop);
}
