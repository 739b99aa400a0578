#include "game/features/activities/BasicExchangeActivityUI.h"

#include "game/features/activities/ExchangeActivityUIModel.h"
#include "game/purse/ActivityNormolRewardItem.h"
#include "game/purse/ComUtil.h"
#include "game/purse/CurrencyNotEnoughUI.h"
#include "game/ui/SharedLooks.h"
#include "game/ui/UIMgr.h"

// An exchange that an activity offers: its price, its goods, how often the player has made it, and how often he may.
class BasicExchangeActivityItem : public engine::VeliskWrapContentItem {
public:
    void Created() override;

    void Show(const ActivityOffer& offer);
    const ActivityOffer& Offer() const { return offer; }

    Event<const BasicExchangeActivityItem&> Event_OnBasicExchangeButtonClick;

private:
    Button* FIELD(buyButton);
    Label *FIELD(purchasedText), *FIELD(originalPriceText), *FIELD(costText);
    Image *FIELD(iconImage), *FIELD(originalIconImage);
    std::vector<ActivityNormolRewardItem*> FIELD(allItemPredfList);

    ActivityOffer offer;
};
COMPONENT(BasicExchangeActivityItem)

void BasicExchangeActivityItem::Created()
{
    buyButton->click.Add(this, [this] { Event_OnBasicExchangeButtonClick.Raise(*this); });
}

void BasicExchangeActivityItem::Show(const ActivityOffer& newOffer)
{
    offer = newOffer;
    for (Image* icon : {iconImage, originalIconImage}) icon->sprite = ComUtil::GetSprite(offer.price.rewardID);
    originalPriceText->SetText(Format("{0}", offer.originalPrice));
    costText->SetText(Format("{0}", offer.price.rewardCount));
    PriceLook::Exchange.Show(*costText, offer.IsAffordable());
    purchasedText->SetText(Format("{0}/{1}", offer.bought, offer.total));
    ActivityNormolRewardItem::ShowAll(allItemPredfList, offer.goods);
    buyButton->interactable = !offer.IsSoldOut();
    SharedLooks::ChangeALLTextMaterial(buyButton->node, offer.IsSoldOut());
}

COMPONENT(BasicExchangeActivityUI)

void BasicExchangeActivityUI::Created()
{
    veliskWrapContent->Event_OnCreateWrapContentItem.Add(this, [this](Node* row) {
        row->Get<BasicExchangeActivityItem>()->Event_OnBasicExchangeButtonClick.Add(this,
                                                                                    &BasicExchangeActivityUI::Buy);
    });
    veliskWrapContent->Rows<BasicExchangeActivityItem>(
        [this](BasicExchangeActivityItem& row, int32_t index) { row.Show(offers[size_t(index)]); });
    // Prices that are too high have another colour, and the player may have got more of a currency in the closed panel.
    UIMgr::Event_UIHide().Add(this,
                              [this](UIBase*) { veliskWrapContent->RefreshWrapContent(int32_t(offers.size()), true); });
}

void BasicExchangeActivityUI::Init(ActivityTaskUIModel::Activity activity)
{
    currentChoiceData = std::move(activity);
    offers = ExchangeActivityUIModel::Offers(*currentChoiceData);
    veliskWrapContent->RefreshWrapContent(int32_t(offers.size()), true);
}

void BasicExchangeActivityUI::Buy(const BasicExchangeActivityItem& row)
{
    if (ExchangeActivityUIModel::IsExistActivity(currentChoiceData->Id(), row.Index())) return;
    const ActivityOffer offer = row.Offer();
    // Unlike IsAffordable, this lets the server decide about currencies that this device does not count.
    if (ComUtil::JugeDirectModificationListEnough({offer.price})) {
        ExchangeActivityUIModel::RequestBuyItem(currentChoiceData->Id(), row.Index(), offer);
    } else {
        CurrencyNotEnoughUI::Open(offer.price.rewardID);
    }
}
