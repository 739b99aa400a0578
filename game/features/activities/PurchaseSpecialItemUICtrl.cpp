#include "game/features/activities/PurchaseSpecialItemUICtrl.h"

#include "game/core/PlayerData.h"
#include "game/features/activities/SpecialGoodsModel.h"
#include "game/presentation/AnimMgr.h"
#include "game/presentation/CommonObjectMgr.h"
#include "game/presentation/GetObjectUICtrl.h"
#include "game/purse/ComUtil.h"
#include "game/purse/GemBar.h"
#include "game/purse/ShopWindow.h"
#include "game/tables/CommonRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "game/ui/UISpriteAtlasMgr.h"

// A pack of special goods. The larger the pack, the cheaper each piece.
class SpecialGoodsItem : public Component {
public:
    void Created() override;

    void RefreshUI(const VariableData& goods, int32_t offer, bool playAnimation);

    Event<int32_t> Event_OnPurchaseButtonClick;  // index of the pack in the item's VariableData

private:
    void ResetMember();

    Node* FIELD(streamer);  // a ribbon of light that runs over the card as it appears
    Image *FIELD(goodsIcon), *FIELD(itemImage);
    Label *FIELD(itemCount), *FIELD(originalPrice), *FIELD(currentPrice);
    Button* FIELD(purchaseButton);

    int32_t index = 0;
};
COMPONENT(SpecialGoodsItem)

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

COMPONENT(PurchaseSpecialItemUICtrl)

void PurchaseSpecialItemUICtrl::OnCreate()
{
    gemBar->Event_OnClick.Add(this, [] { ShopWindow::Open(ShopTag::PaidGoodsShop); });
    for (SpecialGoodsItem* item : itemArray) {
        item->Event_OnPurchaseButtonClick.Add(this, &PurchaseSpecialItemUICtrl::Buy);
    }
    PlayerData::Event_DiamondChange().Add(this, [this](int32_t) {
        if (node->IsActive()) RefreshUI(false);
    });
}

void PurchaseSpecialItemUICtrl::Open(int32_t itemId)
{
    if (auto* panel = UIMgr::ShowUI<PurchaseSpecialItemUICtrl>(UIDef::PurchaseSpecialItemUI)) panel->Fill(itemId);
}

void PurchaseSpecialItemUICtrl::Fill(int32_t itemId)
{
    id = itemId;
    playing = false;
    RefreshUI(true);
}

void PurchaseSpecialItemUICtrl::RefreshUI(bool playAnimation)
{
    const VariableData* goods = TableDataMgr::GetSingleVariableData(id);
    size_t offers = goods ? std::min({goods->cost.size(), goods->lootNum.size(), itemArray.size()}) : 0;
    for (size_t i = 0; i < itemArray.size(); i++) {
        itemArray[i]->node->SetActive(i < offers);
        if (i < offers) itemArray[i]->RefreshUI(*goods, int32_t(i), playAnimation);
    }
    gemBar->RefreshValueWithoutAnimation();
    currencyImage->sprite = ComUtil::GetSprite(id);
    currencyCount->SetText(Format("{0}", ComUtil::GetDirectModificationDataCount(id)));
}

void PurchaseSpecialItemUICtrl::Buy(int32_t offer)
{
    // The panel opens under a finger that taps for another draw of the lottery, so taps count only after a second.
    constexpr double pause = 1;
    if (playing || Time::RealTime() < Canvas::Of(*node)->ShownAt() + pause) return;
    auto bought = [this](int32_t item, int32_t count) {
        playing = true;
        CommonObjectMgr::GetObjectCtrl()->ShowUI({{.id = item, .count = count}},
                                                 Alive(this, [this] { playing = false; }));
        RefreshUI(false);
    };
    bool isAffordable = SpecialGoodsModel::Buy(id, offer, Alive(this, bought));
    if (!isAffordable) ShopWindow::Open(ShopTag::PaidGoodsShop);
}
