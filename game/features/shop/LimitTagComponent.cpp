#include "game/features/shop/LimitTagComponent.h"

#include "game/features/shop/LimitShopItem.h"
#include "game/features/shop/ShopUIModel.h"
#include "game/map/widgets/MapObjectMsgUI.h"
#include "game/presentation/AnimMgr.h"
#include "game/purse/ComUtil.h"
#include "game/purse/CurrencyNotEnoughUI.h"

FIELDS(LimitTagComponent, Component, items)

void LimitTagComponent::Created()
{
    for (LimitShopItem* card : items) card->Event_BuyItem.Add(this, &LimitTagComponent::BuyItem);
    ShopUIModel::Event_RefreshPrice().Add(this, &LimitTagComponent::RefreshContent);
    ShopUIModel::Event_PlaySoldoutAnim().Add(this, &LimitTagComponent::PlaySoldOutAnim);
}

void LimitTagComponent::RefreshContent()
{
    for (LimitShopItem* card : items) card->node->SetActive(false);
    for (const auto& [id, goods] : ShopUIModel::LimitDataDic()) {
        if (goods.pos < 1 || size_t(goods.pos) > items.size()) continue;
        LimitShopItem* card = items[size_t(goods.pos) - 1];
        card->node->SetActive(true);
        card->SetShopData(goods);
    }
}

void LimitTagComponent::BuyItem(const LimitShopItem& card)
{
    const LimitShopData goods = card.ShopData();
    const int32_t price = goods.Price(), currency = goods.Currency();
    if (price > 0 && currency == DirectModificationDataID::Gem) return ShowEnsureUI(goods);
    if (ComUtil::GetDirectModificationDataCount(currency) < price) return CurrencyNotEnoughUI::Open(currency);
    if (!ShopUIModel::BuyGoods(goods)) return;
    AnimMgr::PlayBoughtTip();
    if (price > 0) AnimMgr::PlayCurrencyDecreaseAnimation(currency, card.priceText->node->WorldPosition(), price);
}

void LimitTagComponent::ShowEnsureUI(const LimitShopData& goods)
{
    MapObjectMsgUI::Offer({goods.buildingID, goods.Price(), goods.Currency()}, [goods] {
        if (ShopUIModel::BuyGoods(goods)) AnimMgr::PlayBoughtTip();
    });
    ShopUIModel::SetIsOpeningEnsureUI(false);
}

// The gift's card is animated too, because its lamps count the places that are sold out.
void LimitTagComponent::PlaySoldOutAnim(int32_t position)
{
    for (LimitShopItem* card : items) {
        int32_t place = card->ShopData().pos;
        if (place == position || place == ShopUIModel::LAST_POSITION) card->playAnim = true;
    }
}
