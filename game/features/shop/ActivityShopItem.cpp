#include "game/features/shop/ActivityShopItem.h"

#include "game/features/shop/CommonShopGameData.h"
#include "game/presentation/AnimMgr.h"
#include "game/purse/ComUtil.h"
#include "game/tables/Words.h"
#include "game/ui/CommonObjectMessage.h"
#include "game/ui/UIUtil.h"

FIELDS(ActivityShopItem, engine::VeliskWrapContentItem, currentCurrency, itemButton, itemIcon, originalCurrency,
       itemCount, itemName, itemDes, currentPrice, originalPrice, labelDes, before, nameBG, labelContent, normalContent,
       soldOutContent)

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
