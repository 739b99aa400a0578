#include "game/features/shop/ShopTagComponent.h"

#include "game/core/GlobalVariable.h"
#include "game/features/shop/CommonShopItem.h"
#include "game/features/shop/ShopUICtrl.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"

FIELDS(ShopTagComponent, Component, scrollComponent)

void ShopTagComponent::Created()
{
    scrollComponent->Event_OnCreateWrapContentItem.Add(this, [this](Node* row) {
        row->Get<CommonShopItem>()->Event_OnBuyButtonClick.Add(this, &ShopTagComponent::Response_BuyShopItem);
    });
    scrollComponent->Rows<CommonShopItem>(
        [this](CommonShopItem& row, int32_t index) { row.SetData(shopList[size_t(index)]); });
    ShopUIModel::Event_RefreshPrice().Add(this, &ShopTagComponent::Refill);
}

void ShopTagComponent::RefreshContent(ShopTag tag, int32_t missing)
{
    const bool isOtherPage = std::exchange(currentTag, tag) != tag;
    Refill();
    if (isOtherPage) scrollComponent->MoveTargetToCenter(0);
    auto isNew = [](const ShopUIModel::Offer& offer) { return offer->state == ShopItemState::UnlockButNotClick; };
    auto givesMissing = [missing](const ShopUIModel::Offer& offer) {
        const TapEventData* tap = TableDataMgr::GetSingleTapEventData(offer->ShownObject());
        return tap && missing > 0 && tap->itemType == missing;
    };
    auto first = std::ranges::find_if(shopList, givesMissing);
    if (first == shopList.end()) first = std::ranges::find_if(shopList, isNew);
    if (first != shopList.end()) scrollComponent->MoveTargetToCenter(int32_t(first - shopList.begin()));
}

void ShopTagComponent::Refill()
{
    if (!node->IsActiveInTree()) return;  // RefreshContent fills the page when it is shown
    shopList = currentTag == ShopTag::EggShop        ? ShopUIModel::EggShopList()
               : currentTag == ShopTag::CommonShop   ? ShopUIModel::BuildingShopList()
               : currentTag == ShopTag::FestivalShop ? ShopUIModel::GetCurrntFestivalLevelShop()
                                                     : ShopUIModel::GetCurrentLevelShop();
    scrollComponent->RefreshWrapContent(int32_t(shopList.size()), false);
}

void ShopTagComponent::Response_BuyShopItem(const CommonShopItem& row)
{
    if (InFestival() && ShopUIModel::IsBuyingActivityShop()) return;
    ShopUIModel::Offer offer = row.Data();
    ShopUICtrl::Sell({offer->ShownObject(), offer->Price(), offer->Currency()}, *row.itemPrice, [offer](auto sold) {
        if (ShopUIModel::BuyGoods(*offer, sold)) sold();
    });
}
