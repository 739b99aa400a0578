#include "game/features/shop/ActivityTagComponent.h"

#include "game/core/ComUtil.h"
#include "game/features/activities/ActivityTaskUIModel.h"
#include "game/features/shop/ActivityShopItem.h"
#include "game/features/shop/CurrencyNotEnoughUI.h"
#include "game/map/widgets/MapObjectMsgUI.h"
#include "game/presentation/AnimMgr.h"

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

// Gems are spent only after a second look.
void ActivityTagComponent::Buy(const ActivityShopItem& card)
{
    const ActivityOffer offer = card.Offer();
    auto bought = Alive(this, [price = offer.price, place = card.currentCurrency->node->WorldPosition()] {
        AnimMgr::PlayBoughtTip();
        AnimMgr::PlayCurrencyDecreaseAnimation(price.rewardID, place, price.rewardCount);
    });
    auto buy = [id = activityID, index = card.Index(), offer, bought] {
        ExchangeActivityUIModel::RequestBuyItem(id, index, offer, bought);
    };
    if (offer.price.rewardID == DirectModificationDataID::Gem) {
        const auto [object, count] = offer.goods.front();
        MapObjectMsgUI::Offer({object, offer.price.rewardCount, offer.price.rewardID, count}, buy);
    } else if (offer.IsAffordable()) {
        buy();
    } else {
        CurrencyNotEnoughUI::Open(offer.price.rewardID);
    }
}
