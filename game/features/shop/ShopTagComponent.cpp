#include "game/features/shop/ShopTagComponent.h"

#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/features/shop/ShopUICtrl.h"
#include "game/purse/ComUtil.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/CommonItemFrame.h"
#include "game/ui/UISpriteAtlasMgr.h"
#include "game/ui/UIUtil.h"

// A lock that opens and closes. The animators of templates can call both actions:
//     states=rattle:0.6!ShowFirstSprite@0.3!ShowSecondSprite@0.6
class ShopUnlockAnim : public Component {
public:
    void ShowFirstSprite();   // the open lock
    void ShowSecondSprite();  // the closed lock

private:
    Image* FIELD(lockImage);
};
COMPONENT(ShopUnlockAnim)
ACTIONS(ShopUnlockAnim, ShowFirstSprite, ShowSecondSprite)

void ShopUnlockAnim::ShowFirstSprite() { lockImage->sprite = UISpriteAtlasMgr::LoadSprite("flash_lock"); }
void ShopUnlockAnim::ShowSecondSprite() { lockImage->sprite = UISpriteAtlasMgr::LoadSprite("shop_lock"); }

// A row of the shop: goods with their price. New goods have a lock; a tap on it turns the row over and shows what they
// are. Goods that are not available yet show how many task stars they need.
class CommonShopItem : public engine::VeliskWrapContentItem {
public:
    void Created() override;

    const ShopUIModel::Offer& Data() const { return data; }
    void SetData(ShopUIModel::Offer offer);

    Event<const CommonShopItem&> Event_OnBuyButtonClick;

    Label* FIELD(itemPrice);

private:
    void RefreshUI();
    void OnUnlockButtonClick();
    Routine TurnOver();
    Routine RattleLock();

    Node* FIELD(card);
    CommonItemFrame* FIELD(frame);
    Image* FIELD(itemIcon);
    Label *FIELD(nameText), *FIELD(itemDes);
    Button *FIELD(buyButton), *FIELD(unlockButton);
    ShopUnlockAnim* FIELD(lockIcon);
    Label* FIELD(clickText);
    Node *FIELD(canClickContent), *FIELD(lockedContent);
    Label *FIELD(canclickProgress), *FIELD(lockedProgress);

    ShopUIModel::Offer data;
    RoutineHandle rattling, turning;
};
COMPONENT(CommonShopItem)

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

COMPONENT(ShopTagComponent)

void ShopTagComponent::Created()
{
    scrollComponent->Event_OnCreateWrapContentItem.Add(this, [this](Node* row) {
        row->Get<CommonShopItem>()->Event_OnBuyButtonClick.Add(this, &ShopTagComponent::Response_BuyShopItem);
    });
    scrollComponent->Rows<CommonShopItem>(
        [this](CommonShopItem& row, int32_t index) { row.SetData(shopList[size_t(index)]); });
    ShopUIModel::Event_RefreshPrice().Add(this, &ShopTagComponent::Refill);
}

void ShopTagComponent::RefreshContent(ShopTag tag, int32_t missing)
{
    const bool isOtherPage = std::exchange(currentTag, tag) != tag;
    Refill();
    if (isOtherPage) scrollComponent->MoveTargetToCenter(0);
    auto isNew = [](const ShopUIModel::Offer& offer) { return offer->state == ShopItemState::UnlockButNotClick; };
    auto givesMissing = [missing](const ShopUIModel::Offer& offer) {
        const TapEventData* tap = TableDataMgr::GetSingleTapEventData(offer->ShownObject());
        return tap && missing > 0 && tap->itemType == missing;
    };
    auto first = std::ranges::find_if(shopList, givesMissing);
    if (first == shopList.end()) first = std::ranges::find_if(shopList, isNew);
    if (first != shopList.end()) scrollComponent->MoveTargetToCenter(int32_t(first - shopList.begin()));
}

void ShopTagComponent::Refill()
{
    if (!node->IsActiveInTree()) return;  // RefreshContent fills the page when it is shown
    shopList = currentTag == ShopTag::EggShop        ? ShopUIModel::EggShopList()
               : currentTag == ShopTag::CommonShop   ? ShopUIModel::BuildingShopList()
               : currentTag == ShopTag::FestivalShop ? ShopUIModel::GetCurrntFestivalLevelShop()
                                                     : ShopUIModel::GetCurrentLevelShop();
    scrollComponent->RefreshWrapContent(int32_t(shopList.size()), false);
}

void ShopTagComponent::Response_BuyShopItem(const CommonShopItem& row)
{
    if (InFestival() && ShopUIModel::IsBuyingActivityShop()) return;
    ShopUIModel::Offer offer = row.Data();
    ShopUICtrl::Sell({offer->ShownObject(), offer->Price(), offer->Currency()}, *row.itemPrice, [offer](auto sold) {
        if (ShopUIModel::BuyGoods(*offer, sold)) sold();
    });
}
