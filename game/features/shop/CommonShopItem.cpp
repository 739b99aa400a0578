#include "game/features/shop/CommonShopItem.h"

#include "game/core/PlayerData.h"
#include "game/purse/ComUtil.h"
#include "game/tables/L10NMgr.h"
#include "game/ui/CommonItemFrame.h"
#include "game/ui/UISpriteAtlasMgr.h"
#include "game/ui/UIUtil.h"

FIELDS(CommonShopItem, engine::VeliskWrapContentItem, card, frame, itemIcon, nameText, itemDes, newBadge, buyButton,
       unlockButton, itemPrice, lockIcon, lockedContent, lockedProgress, soldoutPanel)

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
    UIUtil::SetSpritePreserveAspectAndSize(itemIcon, UISpriteAtlasMgr::LoadSprite(object), {60, 60});
    nameText->SetText(data->Name());

    bool isLocked = data->state == ShopItemState::Locked, isNew = data->state == ShopItemState::UnlockButNotClick;
    itemDes->SetText(isLocked ? L10NMgr::GetText(collectStarsText) : data->Describe());
    newBadge->SetActive(isNew);
    unlockButton->node->SetActive(isNew);
    lockedContent->SetActive(isLocked);
    buyButton->node->SetActive(data->state == ShopItemState::Unlocked);
    soldoutPanel->SetActive(data->state == ShopItemState::SoldOut);

    ComUtil::ShowPrice(data->Currency(), data->Price(), itemPrice);
    lockedProgress->SetText(Format("{0}/{1}", PlayerData::TaskStar(), data->UnlockStart()));

    if (!isNew) rattling.Stop();
    if (isNew && !rattling.Running()) rattling = Run(RattleLock());
}

void CommonShopItem::OnUnlockButtonClick()
{
    if (data->state != ShopItemState::UnlockButNotClick) return;
    ShopUIModel::RequestServerChangeShopItemState(*data);
    turning = Run(TurnOver());
}

// Turns the row over like a card, with the price on its other side.
Routine CommonShopItem::TurnOver()
{
    constexpr float half = 0.125f;
    Tweens::To(card, ::Scale.y, 0, half).Ease(Ease::InQuad);
    co_await RealSeconds(half);
    RefreshUI();
    Tweens::To(card, ::Scale.y, 1, half).Ease(Ease::OutQuad);
}

Routine CommonShopItem::RattleLock()
{
    while (true) {
        lockIcon->sprite = UISpriteAtlasMgr::LoadSprite("icon_lock");
        co_await Seconds(1);
        Tweens::To(lockIcon->node, Rotation, -20, 0.06f);
        co_await Seconds(0.06f);
        Tweens::To(lockIcon->node, Rotation, 0, 0.12f);
        lockIcon->sprite = UISpriteAtlasMgr::LoadSprite("icon_unlock");
        co_await Seconds(0.5f);
    }
}
