#include "game/features/shop/ActivityTagComponent.h"

#include "game/features/activities/ActivityTaskUIModel.h"
#include "game/features/activities/ExchangeActivityUIModel.h"
#include "game/features/shop/CommonShopGameData.h"
#include "game/features/shop/ShopUICtrl.h"
#include "game/presentation/AnimMgr.h"
#include "game/purse/ComUtil.h"
#include "game/tables/Words.h"
#include "game/ui/CommonObjectMessage.h"
#include "game/ui/UIUtil.h"

// A card on the shop's market page: one offer with its price.
class ActivityShopItem : public engine::VeliskWrapContentItem {
public:
    void Created() override;

    void Show(const ActivityOffer& offer);
    const ActivityOffer& Offer() const { return offer; }

    Event<const ActivityShopItem&> Event_OnActivityShopItemClick;
    Image* FIELD(currentCurrency);

private:
    Button* FIELD(itemButton);
    Image *FIELD(itemIcon), *FIELD(originalCurrency);
    Label *FIELD(itemCount), *FIELD(itemName), *FIELD(itemDes), *FIELD(currentPrice), *FIELD(originalPrice);
    Label* FIELD(labelDes);
    Node *FIELD(before), *FIELD(nameBG), *FIELD(labelContent);  // nameBG is for offers of unlimited stock
    Node *FIELD(normalContent), *FIELD(soldOutContent);

    ActivityOffer offer;
};
COMPONENT(ActivityShopItem)

void ActivityShopItem::Created()
{
    itemButton->click.Add(this, [this] { Event_OnActivityShopItemClick.Raise(*this); });
    AnimMgr::PlayBreathAnimation(labelDes->node, 1.2f, 0.5f);
}

void ActivityShopItem::Show(const ActivityOffer& newOffer)
{
    offer = newOffer;
    const CommonRewardData& item = offer.goods.front();
    CommonObjectMessage message(item.rewardID);
    UIUtil::SetSpritePreserveAspectAndSize(itemIcon, ComUtil::GetSprite(item.rewardID), {120, 120});
    itemName->SetText(message.Name());
    bool isCurrency = DirectModificationDataID::Has(item.rewardID);
    itemDes->SetText(isCurrency ? message.Describe() : CommonShopGameData::DescribeObject(item.rewardID));
    itemCount->SetText(Format("x{0}", item.rewardCount));

    for (Image* icon : {currentCurrency, originalCurrency}) icon->sprite = ComUtil::GetSprite(offer.price.rewardID);
    currentPrice->SetText(Format("{0}", offer.price.rewardCount));
    // Also red when the price takes all that the player has.
    const int32_t held = ComUtil::GetDirectModificationDataCount(offer.price.rewardID);
    PriceLook::Shop.Show(*currentPrice, held > offer.price.rewardCount);
    originalPrice->SetText(Format("{0}", offer.originalPrice));
    before->SetActive(offer.HadOtherPrice());

    bool isCounted = offer.total != -1, isSoldOut = offer.IsSoldOut();
    labelContent->SetActive(isCounted);
    labelDes->SetText(Words::PiecesLeft, offer.Left());
    nameBG->SetActive(!isCounted);
    normalContent->SetActive(!isSoldOut);
    soldOutContent->SetActive(isSoldOut);
}

COMPONENT(ActivityTagComponent)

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
