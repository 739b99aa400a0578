#include "game/features/shop/LimitShopItem.h"

#include "game/features/shop/ShopUIModel.h"
#include "game/presentation/AnimMgr.h"
#include "game/purse/ComUtil.h"
#include "game/tables/L10NMgr.h"
#include "game/ui/CommonItemFrame.h"
#include "game/ui/CommonObjectMessage.h"
#include "game/ui/UISpriteAtlasMgr.h"
#include "game/ui/UIUtil.h"

FIELDS(LimitShopItem, Component, offer, frame, itemImage, itemText, desText, buyBtn, priceText, tagObject, tagText,
       soldoutPanel, lockedObj, lockeDes, gift, unlockTag)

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
