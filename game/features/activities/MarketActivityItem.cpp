#include "game/features/activities/MarketActivityItem.h"

#include "game/purse/ComUtil.h"
#include "game/tables/Words.h"
#include "game/ui/CommonItemFrame.h"
#include "game/ui/UIUtil.h"

FIELDS(MarketActivityItem, engine::VeliskWrapContentItem, buyButton, marketAvatarBox, itemIconImage, costImage,
       costOriginalPriceImage, itemCountText, costText, costOriginalPriceText, remainText, originalPriceGroup, remain,
       soldOutImage)

void MarketActivityItem::Created()
{
    buyButton->click.Add(this, [this] { Event_BuyMarketButtonClick.Raise(*this); });
}

void MarketActivityItem::Show(const ActivityOffer& newOffer)
{
    offer = newOffer;
    const CommonRewardData& item = offer.goods.front();
    marketAvatarBox->RefreshUI(item.rewardID, {.playAnimation = true});
    UIUtil::SetSpritePreserveAspectAndSize(itemIconImage, ComUtil::GetSprite(item.rewardID), {80, 80});
    itemCountText->SetText(Format("x{0}", item.rewardCount));

    for (Image* icon : {costImage, costOriginalPriceImage}) icon->sprite = ComUtil::GetSprite(offer.price.rewardID);
    costText->SetText(Format("{0}", offer.price.rewardCount));
    costOriginalPriceText->SetText(Format("{0}", offer.originalPrice));
    originalPriceGroup->SetActive(offer.HadOtherPrice());
    PriceLook::Market.Show(*costText, offer.IsAffordable());
    costOriginalPriceText->SetColor(costText->GetColor());

    bool isSoldOut = offer.IsSoldOut();
    remain->SetActive(!isSoldOut && offer.total != -1);
    remainText->SetText(Words::PiecesLeft, Format("<color=#fff600>{0}</color>", offer.Left()));
    soldOutImage->SetActive(isSoldOut);
    buyButton->interactable = !isSoldOut;
}
