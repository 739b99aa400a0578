#include "game/features/activities/BasicExchangeActivityItem.h"

#include "game/purse/ActivityNormolRewardItem.h"
#include "game/purse/ComUtil.h"
#include "game/ui/SharedLooks.h"

FIELDS(BasicExchangeActivityItem, engine::VeliskWrapContentItem, buyButton, purchasedText, originalPriceText, costText,
       iconImage, originalIconImage, allItemPredfList)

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
