#include "game/features/shop/ActivityTagComponent.h"

#include "game/features/activities/ActivityTaskUIModel.h"
#include "game/features/shop/ActivityShopItem.h"
#include "game/features/shop/ShopUICtrl.h"

FIELDS(ActivityTagComponent, Component, wrapContent, closed)

void ActivityTagComponent::Created()
{
    wrapContent->Event_OnCreateWrapContentItem.Add(this, [this](Node* card) {
        card->Get<ActivityShopItem>()->Event_OnActivityShopItemClick.Add(this, &ActivityTagComponent::Buy);
    });
    wrapContent->Rows<ActivityShopItem>(
        [this](ActivityShopItem& card, int32_t index) { card.Show(offers[size_t(index)]); });

    auto changed = [this](int32_t id, ActivityUIType) {
        if (id == activityID) RefreshContent();
    };
    ActivityTaskUIModel::Event_OneActivityDataChange().Add(this, changed);
    ActivityTaskUIModel::Event_OneActivityTimeOver().Add(this, changed);
    ActivityTaskUIModel::Event_LoadGameDataOver().Add(this, &ActivityTagComponent::RefreshContent);
}

void ActivityTagComponent::RefreshContent()
{
    ActivityTaskUIModel::Activity market = ActivityTaskUIModel::MarketActivityData();
    activityID = market ? market->Id() : 0;
    offers = market ? ExchangeActivityUIModel::Offers(*market) : std::vector<ActivityOffer>();
    closed->SetActive(!market);
    wrapContent->RefreshWrapContent(int32_t(offers.size()), true);
}

void ActivityTagComponent::Buy(const ActivityShopItem& card)
{
    if (ExchangeActivityUIModel::IsBuying(activityID)) return;
    const ActivityOffer offer = card.Offer();
    auto buy = [this, id = activityID, index = card.Index(), offer](auto sold) {
        ExchangeActivityUIModel::RequestBuyItem(id, index, offer, Alive(this, sold));
    };
    const CommonRewardData& item = offer.goods.front();
    ShopUICtrl::Sell({item.rewardID, offer.price.rewardCount, offer.price.rewardID, item.rewardCount},
                     *card.currentCurrency, buy);
}
