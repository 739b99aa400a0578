#include "game/features/alliance/LeagueShopItem.h"

#include "game/purse/ComUtil.h"
#include "game/tables/AllianceRows.h"
#include "game/tables/Words.h"
#include "game/ui/CommonItemFrame.h"
#include "game/ui/UIUtil.h"

FIELDS(LeagueShopItem, engine::VeliskWrapContentItem, frame, goodsIcon, priceIcon, countText, leftText, priceText,
       buyButton, soldout)

void LeagueShopItem::Created()
{
    buyButton->click.Add(this, [this] { Event_BuyShopButtonClick.Raise(*this); });
}

void LeagueShopItem::SetData(const Place& place)
{
    data = place;
    const LeagueShopData& row = *data.data;
    data.isBuy |= row.number == 0;  // there are none to buy
    const int32_t objectId = row.index;
    frame->RefreshUI(objectId, {.playAnimation = true});
    UIUtil::SetSpritePreserveAspectAndSize(goodsIcon, ComUtil::GetSprite(objectId), {80, 80});
    countText->SetText(Format("x{0}", row.number));
    leftText->node->SetActive(!data.isBuy && row.number > 0);
    leftText->SetText(Words::PiecesLeft, Format("<color=#fff600>{0}</color>", row.number));
    buyButton->node->SetActive(!data.isBuy);
    soldout->SetActive(data.isBuy);
    priceIcon->sprite = ComUtil::GetSprite(row.currency);
    priceText->SetText(Format("{0}", row.basePrice));
    ComUtil::SetCurrencyCount(row.currency, row.basePrice, priceText, PriceLook::Market);
}
