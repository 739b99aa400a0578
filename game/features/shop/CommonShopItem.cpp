#include "game/features/shop/CommonShopItem.h"

#include "game/core/PlayerData.h"
#include "game/features/shop/ShopUnlockAnim.h"
#include "game/purse/ComUtil.h"
#include "game/tables/L10NMgr.h"
#include "game/ui/CommonItemFrame.h"
#include "game/ui/UISpriteAtlasMgr.h"
#include "game/ui/UIUtil.h"

FIELDS(CommonShopItem, engine::VeliskWrapContentItem, card, frame, itemIcon, nameText, itemDes, buyButton, unlockButton,
       itemPrice, lockIcon, clickText, canClickContent, canclickProgress, lockedContent, lockedProgress)

constexpr int32_t unknownText = 24800002;
constexpr int32_t collectStarsText = 24800003;

void CommonShopItem::Created()
{
    buyButton->click.Add(this, [this] { Event_OnBuyButtonClick.Raise(*this); });
    unlockButton->click.Add(this, &CommonShopItem::OnUnlockButtonClick);
}

void CommonShopItem::SetData(ShopUIModel::Offer offer)
{
    if (data != offer) turning.Stop();
    // The turn stops when the page closes, which may leave the card half turned.
    if (!turning.Running()) {
        Tweens::Kill(card);
        card->SetScale(1);
    }
    data = std::move(offer);
    RefreshUI();
}

void CommonShopItem::RefreshUI()
{
    int32_t object = data->ShownObject();
    frame->RefreshUI(object);
    UIUtil::SetSpritePreserveAspectAndSize(itemIcon, UISpriteAtlasMgr::LoadSprite(object), {130, 130});

    bool isLocked = data->state == ShopItemState::Locked, isNew = data->state == ShopItemState::UnlockButNotClick;
    nameText->SetText(isLocked || isNew ? L10NMgr::GetText(unknownText) : data->Name());
    itemDes->SetText(isLocked ? L10NMgr::GetText(collectStarsText) : isNew ? "" : data->Describe());
    canClickContent->SetActive(isNew);
    unlockButton->node->SetActive(isNew);
    lockedContent->SetActive(isLocked);
    buyButton->node->SetActive(data->state == ShopItemState::Unlocked);

    ComUtil::ShowPrice(data->Currency(), data->Price(), itemPrice, PriceLook::Shop);
    canclickProgress->SetText(Format("{0}/{1}", PlayerData::TaskStar(), data->UnlockStart()));
    lockedProgress->SetText(Format("{0}/<color=#FFBA00FF>{1}</color>", PlayerData::TaskStar(), data->UnlockStart()));

    if (!isNew) rattling.Stop();
    if (isNew && !rattling.Running()) rattling = Run(RattleLock());
}

void CommonShopItem::OnUnlockButtonClick()
{
    if (data->state != ShopItemState::UnlockButNotClick) return;
    ShopUIModel::RequestServerChangeShopItemState(*data);
    buyButton->Rest(1);  // it appears under the finger, with a price that the player has yet to read
    turning = Run(TurnOver());
}

// Turns the row over like a card, with the price on its other side.
Routine CommonShopItem::TurnOver()
{
    constexpr float half = 0.125f;
    Tweens::To(card, ::Scale.x, 0, half).Ease(Ease::InQuad);
    co_await RealSeconds(half);
    RefreshUI();
    Tweens::To(card, ::Scale.x, 1, half).Ease(Ease::OutQuad);
}

// The lock opens for a moment again and again, while the words on the button fade and return.
Routine CommonShopItem::RattleLock()
{
    lockIcon->ShowSecondSprite();   // closed
    lockIcon->node->SetAngles({});  // the page may have closed while the lock was tilted
    Alpha.set(*clickText, 1);
    co_await Seconds(1);
    while (true) {
        Tweens::To(lockIcon->node, Rotation, -20, 0.03f);
        Tweens::To(clickText, Alpha, 0.95f, 0.03f);
        co_await Seconds(0.03f);
        Tweens::To(lockIcon->node, Rotation, 0, 0.06f);
        Tweens::To(clickText, Alpha, 0.5f, 0.27f);
        co_await Seconds(0.27f);
        lockIcon->ShowFirstSprite();  // open
        Tweens::To(clickText, Alpha, 1, 0.3f);
        co_await Seconds(0.3f);
        lockIcon->ShowSecondSprite();
    }
}
