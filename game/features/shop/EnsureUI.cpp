#include "game/features/shop/EnsureUI.h"

#include "engine/core/Text.h"
#include "game/presentation/AnimMgr.h"
#include "game/purse/ComUtil.h"
#include "game/purse/CurrencyNotEnoughUI.h"
#include "game/tables/ShopRows.h"
#include "game/ui/CommonObjectMessage.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "game/ui/UIUtil.h"

COMPONENT(EnsureUI)

void EnsureUI::Open(const ShopUIModel::Offer& goods)
{
    Ask({goods->ShownObject(), goods->Price(), goods->Currency()},
        [goods] { return ShopUIModel::BuyGoods(*goods, AnimMgr::PlayBoughtTip); });
}

void EnsureUI::Open(const LimitShopData& goods)
{
    Ask({goods.buildingID, goods.Price(), goods.Currency()}, [goods] { return ShopUIModel::BuyGoods(goods); });
}

EnsureUI* EnsureUI::Open(const RandomShopData& offer)
{
    return Ask({engine::text::ToInt(offer.index).value_or(0), offer.basePrice, offer.currency}, nullptr);
}

EnsureUI* EnsureUI::Ask(const MapObjectMsgUI::Article& article, std::function<bool()> buy)
{
    auto* panel = UIMgr::ShowUI<EnsureUI>(UIDef::EnsureUI);
    if (!panel) return nullptr;
    panel->data = article;
    panel->buy = std::move(buy);
    panel->Event_BuyOver.Clear();
    panel->Fill();
    return panel;
}

void EnsureUI::OnCreate()
{
    ensureButton->click.Add(this, &EnsureUI::Ensure);
    AnimMgr::PlayRayRotationAnimation({.light1 = bgLight1, .light2 = bgLight2, .light3 = bgLight3, .item = item->node});
}

void EnsureUI::Fill()
{
    UIUtil::SetSpritePreserveAspectAndSize(item, ComUtil::GetSprite(data.id), {120, 120});
    descibe->SetText(CommonObjectMessage(data.id).Describe());
    ComUtil::ShowPrice(data.currency, data.price, price);
}

void EnsureUI::Ensure()
{
    Hide();
    if (ComUtil::GetDirectModificationDataCount(data.currency) < data.price) {
        return CurrencyNotEnoughUI::Open(data.currency);
    }
    if (!buy) return Event_BuyOver.Raise();
    if (std::exchange(buy, nullptr)()) AnimMgr::PlayBoughtTip();
}
