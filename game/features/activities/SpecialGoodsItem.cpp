#include "game/features/activities/SpecialGoodsItem.h"

#include "game/presentation/AnimMgr.h"
#include "game/purse/ComUtil.h"
#include "game/tables/CommonRows.h"
#include "game/ui/UISpriteAtlasMgr.h"

FIELDS(SpecialGoodsItem, Component, streamer, goodsIcon, itemImage, itemCount, originalPrice, currentPrice,
       purchaseButton)

void SpecialGoodsItem::Created()
{
    purchaseButton->click.Add(this, [this] { Event_OnPurchaseButtonClick.Raise(index); });
}

void SpecialGoodsItem::RefreshUI(const VariableData& goods, int32_t offer, bool playAnimation)
{
    auto at = [offer](const std::vector<int32_t>& list) {
        return size_t(offer) < list.size() ? list[size_t(offer)] : 0;
    };
    index = offer;
    const int32_t price = at(goods.cost);
    itemCount->SetText(Format("x{0}", at(goods.lootNum)));
    originalPrice->SetText(Format("{0}", at(goods.price)));
    ComUtil::ShowPrice(DirectModificationDataID::Gem, price, currentPrice);
    goodsIcon->sprite = UISpriteAtlasMgr::LoadSprite(Format("special_goods_icon_{0}_{1}", goods.id, offer));
    itemImage->sprite = UISpriteAtlasMgr::LoadSprite(Format("special_item_icon_{0}", goods.id));
    ResetMember();
    if (playAnimation) AnimMgr::PlaySpecialShowItemAniamtion(node, streamer, float(offer) * 0.1f);
}

void SpecialGoodsItem::ResetMember()
{
    streamer->Parent()->SetActive(false);
    Anchored.set(*streamer, {0, 380});
    node->SetScale(1);
}
