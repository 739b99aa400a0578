#include "game/features/shop/LimitTagComponent.h"

#include "game/features/shop/LimitShopData.h"
#include "game/features/shop/ShopUIModel.h"
#include "game/map/widgets/MapObjectMsgUI.h"
#include "game/presentation/AnimMgr.h"
#include "game/purse/ComUtil.h"
#include "game/purse/CurrencyNotEnoughUI.h"
#include "game/tables/L10NMgr.h"
#include "game/ui/CommonItemFrame.h"
#include "game/ui/CommonObjectMessage.h"
#include "game/ui/UISpriteAtlasMgr.h"
#include "game/ui/UIUtil.h"

// A card of the limited shop. The last card is a gift. Its cover has a lamp for each of the other cards that is sold
// out; the player can open it when all of them are.
class LimitShopItem : public Component {
public:
    void Created() override;

    const LimitShopData& ShopData() const { return shopData; }
    void SetShopData(const LimitShopData& goods);

    Event<const LimitShopItem&> Event_BuyItem;
    Label* FIELD(priceText);
    bool playAnim = false;  // a place has just sold out: the next redraw is animated

private:
    void RefreshUI();
    void RefreshLamps();
    void OnClickItem();

    Node* FIELD(offer);  // switched off under the cover, or it would shine through while the shop fades in
    CommonItemFrame* FIELD(frame);
    Image* FIELD(itemImage);
    Label *FIELD(itemText), *FIELD(desText);
    Button* FIELD(buyBtn);
    Node* FIELD(tagObject);
    Label* FIELD(tagText);  // how many are left
    Node* FIELD(soldoutPanel);
    Button* FIELD(lockedObj);
    Label* FIELD(lockeDes);
    Node* FIELD(gift);
    std::vector<Image*> FIELD(unlockTag);

    LimitShopData shopData;
};
COMPONENT(LimitShopItem)

constexpr int32_t freeText = 24700006;
constexpr int32_t piecesLeftText = 24700001;
constexpr int32_t buyTheOthersText = 24700005;
constexpr int32_t unlockText = 24800001;

void LimitShopItem::Created()
{
    buyBtn->click.Add(this, &LimitShopItem::OnClickItem);
    lockedObj->click.Add(this, &LimitShopItem::OnClickItem);
    AnimMgr::PlayBreathAnimation(tagText->node, 1.2f, 0.5f);
}

void LimitShopItem::SetShopData(const LimitShopData& goods)
{
    shopData = goods;
    RefreshUI();
}

void LimitShopItem::RefreshUI()
{
    frame->RefreshUI(shopData.buildingID);
    UIUtil::SetSpritePreserveAspectAndSize(itemImage, UISpriteAtlasMgr::LoadSprite(shopData.buildingID), {120, 120});
    itemText->SetText(CommonObjectMessage(shopData.buildingID).Name());
    desText->SetText(CommonShopGameData::DescribeObject(shopData.buildingID));

    bool isFree = shopData.Price() < 1, isSoldOut = shopData.state == ShopItemState::SoldOut;
    bool isHidden = shopData.state < ShopItemState::Unlocked;
    buyBtn->node->SetActive(!isSoldOut);
    soldoutPanel->SetActive(isSoldOut);
    const std::string icon = ComUtil::GetCurrencyExpression(shopData.Currency());
    priceText->SetText(isFree ? L10NMgr::GetText(freeText) : Format("<size=35>{0}</size> {1}", icon, shopData.Price()));
    ComUtil::SetCurrencyCount(shopData.Currency(), shopData.Price(), priceText, PriceLook::Shop);
    Tweens::Kill(priceText->node);
    priceText->node->SetScale(1);
    if (isFree) AnimMgr::PlayBreathAnimation(priceText->node, 1.2f, 0.5f);
    tagObject->SetActive(!isSoldOut);
    tagText->SetText(piecesLeftText, shopData.CurrentCount());

    offer->SetActive(!isHidden);
    lockedObj->node->SetActive(isHidden);
    bool isReady = shopData.state == ShopItemState::UnlockButNotClick;
    Tweens::Kill(gift);
    gift->SetScale(1);
    if (isReady) AnimMgr::PlayBreathAnimation(gift, 1.1f, 0.5f);
    lockeDes->SetText(shopData.state == ShopItemState::Locked ? buyTheOthersText : unlockText);
    lockeDes->style = isReady ? "green" : "note";  // as on a button
    lockeDes->SetColor(engine::TextStyle::Named(lockeDes->style).color);
    if (isHidden) RefreshLamps();
    if (std::exchange(playAnim, false) && isSoldOut) {
        soldoutPanel->SetScale(1.6f);
        Tweens::To(soldoutPanel, Scale, 1, 0.3f).Ease(Ease::OutBack);
    }
}

void LimitShopItem::RefreshLamps()
{
    auto lit = size_t(ShopUIModel::GetSoldOutCount());
    for (size_t i = 0; i < unlockTag.size(); i++) {
        unlockTag[i]->sprite = UISpriteAtlasMgr::LoadSprite(i < lit ? "type_slot_decoration_glow" : "icon_question");
        Size.set(*unlockTag[i]->node, i < lit ? Vec2(89.2f, 89.7f) : Vec2(57.5f, 76.3f));
        const bool isNewlyLit = playAnim && i + 1 == lit;
        // The last lamp lights up without an animation, because it unlocks the gift.
        if (!isNewlyLit || shopData.state != ShopItemState::Locked) continue;
        unlockTag[i]->node->SetScale(0);
        Tweens::To(unlockTag[i]->node, Scale, 1, 0.4f).Ease(Ease::OutBack);
    }
}

void LimitShopItem::OnClickItem()
{
    switch (shopData.state) {
        case ShopItemState::Locked:
            return AnimMgr::PlayThirdLevelTip(buyTheOthersText);
        case ShopItemState::UnlockButNotClick:
            return ShopUIModel::ChangeLimitItemState(shopData.id, ShopItemState::Unlocked);
        case ShopItemState::Unlocked:
            if (!ShopUIModel::IsOpeningEnsureUI()) Event_BuyItem.Raise(*this);
            return;
        case ShopItemState::SoldOut:
            return;
    }
}

COMPONENT(LimitTagComponent)

void LimitTagComponent::Created()
{
    for (LimitShopItem* card : items) card->Event_BuyItem.Add(this, &LimitTagComponent::BuyItem);
    ShopUIModel::Event_RefreshPrice().Add(this, &LimitTagComponent::RefreshContent);
    ShopUIModel::Event_PlaySoldoutAnim().Add(this, &LimitTagComponent::PlaySoldOutAnim);
}

void LimitTagComponent::RefreshContent()
{
    for (LimitShopItem* card : items) card->node->SetActive(false);
    for (const auto& [id, goods] : ShopUIModel::LimitDataDic()) {
        if (goods.pos < 1 || size_t(goods.pos) > items.size()) continue;
        LimitShopItem* card = items[size_t(goods.pos) - 1];
        card->node->SetActive(true);
        card->SetShopData(goods);
    }
}

void LimitTagComponent::BuyItem(const LimitShopItem& card)
{
    const LimitShopData goods = card.ShopData();
    const int32_t price = goods.Price(), currency = goods.Currency();
    if (price > 0 && currency == DirectModificationDataID::Gem) return ShowEnsureUI(goods);
    if (ComUtil::GetDirectModificationDataCount(currency) < price) return CurrencyNotEnoughUI::Open(currency);
    if (!ShopUIModel::BuyGoods(goods)) return;
    AnimMgr::PlayBoughtTip();
    if (price > 0) AnimMgr::PlayCurrencyDecreaseAnimation(currency, card.priceText->node->WorldPosition(), price);
}

void LimitTagComponent::ShowEnsureUI(const LimitShopData& goods)
{
    MapObjectMsgUI::Offer({goods.buildingID, goods.Price(), goods.Currency()}, [goods] {
        if (ShopUIModel::BuyGoods(goods)) AnimMgr::PlayBoughtTip();
    });
    ShopUIModel::SetIsOpeningEnsureUI(false);
}

// The gift's card is animated too, because its lamps count the places that are sold out.
void LimitTagComponent::PlaySoldOutAnim(int32_t position)
{
    for (LimitShopItem* card : items) {
        int32_t place = card->ShopData().pos;
        if (place == position || place == ShopUIModel::LAST_POSITION) card->playAnim = true;
    }
}
