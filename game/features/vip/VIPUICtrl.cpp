#include "engine/core/Text.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/core/PlayerData.h"
#include "game/core/SharedTexts.h"
#include "game/features/vip/VIPModel.h"
#include "game/features/vip/VIPPrivilegePage.h"
#include "game/map/widgets/MapObjectMsgUI.h"
#include "game/presentation/AnimMgr.h"
#include "game/presentation/VFXMgr.h"
#include "game/purse/ComUtil.h"
#include "game/purse/GemBar.h"
#include "game/purse/ShopWindow.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/PlayerRows.h"
#include "game/tables/ShopRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/CommonItemFrame.h"
#include "game/ui/CommonObjectMessage.h"
#include "game/ui/LayerDef.h"
#include "game/ui/SharedLooks.h"
#include "game/ui/UIAnimation.h"
#include "game/ui/UIBase.h"
#include "game/ui/UIMgr.h"
#include "game/ui/UISpriteAtlasMgr.h"
#include "game/ui/UIUtil.h"

// A place in the VIP shop: goods for sale, goods that are sold out, or a lock with the VIP level that opens it.
class VIPShopItem : public engine::VeliskWrapContentItem {
public:
    void Created() override;

    using Place = VIPModel::VipShopItemData;  // its data is null for a locked place
    const Place& Data() const { return data; }
    void SetData(const Place& place);
    void PlayRefreshAnimation(const Place& next);  // each item starts 0.1 s after the one before it
    void PlayLockAnimation();                      // for a place that has just been unlocked

    Event<VIPShopItem&> Event_BuyButtonClick;
    Event<int32_t> Event_ShopItemButtonClick;  // id of the map object

private:
    void Refresh();
    void StandStill();
    Routine Exchange();
    Routine Unlock();

    Group* FIELD(card);
    CommonItemFrame* FIELD(frame);
    Button *FIELD(iconButton), *FIELD(buyButton);
    Image *FIELD(iconImage), *FIELD(shine);
    Label *FIELD(iconMount), *FIELD(desText), *FIELD(levelText);
    Label *FIELD(needDiamondMountText), *FIELD(needDiamondMountOldText);
    Node* FIELD(sellOut);
    Group* FIELD(notLock);  // despite its name the lock on a locked place
    Label* FIELD(notLockDesText);
    Image* FIELD(highLightImage);

    Place data;
    RoutineHandle animation;
};
COMPONENT(VIPShopItem)

namespace {

constexpr int32_t opensAtVipText = 28100005;

// Goods from this grade on have rays behind them, in a colour for each grade. RandomShopData::price is the grade.
constexpr int32_t firstShine = 6;
constexpr Color shines[] = {Color::Hex(0x7CC4FF), Color::Hex(0xFFC93C), Color::Hex(0xFC892C), Color::Hex(0xA98BFF),
                            Color::Hex(0xFF5CE8)};

int32_t ObjectOf(const RandomShopData& row) { return int32_t(engine::text::ToInt(row.index).value_or(0)); }

}  // namespace

void VIPShopItem::Created()
{
    buyButton->click.Add(this, [this] { Event_BuyButtonClick.Raise(*this); });
    iconButton->click.Add(this, [this] {
        if (data.data) Event_ShopItemButtonClick.Raise(ObjectOf(*data.data));
    });
    Tweens::To(shine->node, engine::RotationMode::Added, 360, 12).Ease(Ease::Linear).Loops(-1);
}

void VIPShopItem::SetData(const Place& place)
{
    bool isSame = place.data == data.data && place.isBuy == data.isBuy;
    if (isSame && animation.Running()) return;
    bool isJustSold = place.data && place.data == data.data && place.isBuy && !data.isBuy;
    data = place;
    StandStill();
    Refresh();
    if (!isJustSold) return;
    sellOut->SetScale(1.6f);
    Tweens::To(sellOut, ::Scale, 1, 0.3f).Ease(Ease::OutBack);
}

void VIPShopItem::StandStill()
{
    animation.Stop();
    for (Group* part : {card, notLock, buyButton->node->GetOrAdd<Group>()}) {
        Tweens::Kill(part);
        Tweens::Kill(part->node);
        part->alpha = 1;
        part->node->SetScale(1);
    }
    Tweens::Kill(highLightImage);
    Alpha.set(*highLightImage, 0);
}

void VIPShopItem::Refresh()
{
    notLock->node->SetActive(!data.data);
    notLockDesText->SetText(data.data ? "" : L10NMgr::GetText(opensAtVipText, VIPModel::GetNextOpenLevel()));
    card->node->SetActive(data.data);
    if (!data.data) return;

    const RandomShopData& row = *data.data;
    int32_t object = ObjectOf(row);
    const MapObjectData* thing = TableDataMgr::GetSingleMapObjectData(object);
    frame->RefreshUI(object);
    UIUtil::SetSpritePreserveAspectAndSize(iconImage, UISpriteAtlasMgr::LoadSprite(object), {117, 96});
    desText->SetText(CommonObjectMessage(object).Name());
    levelText->SetText(thing ? L10NMgr::Level(thing->level) : "");
    iconMount->SetText(row.number > 1 ? Format("x{0}", row.number) : "");

    bool hasRays = row.price >= firstShine;
    shine->node->SetActive(hasRays && !data.isBuy);
    if (hasRays) shine->SetColor(shines[std::min(size_t(row.price - firstShine), std::size(shines) - 1)]);

    buyButton->node->SetActive(!data.isBuy);
    sellOut->SetActive(data.isBuy);
    ComUtil::ShowPrice(row.currency, row.basePrice, needDiamondMountText, PriceLook::VIPShop);
    needDiamondMountOldText->SetText(
        Format("{0} {1}", ComUtil::GetCurrencyExpression(row.currency), row.originalPrice));
}

void VIPShopItem::PlayRefreshAnimation(const Place& next)
{
    StandStill();
    shine->node->SetActive(false);
    data = next;
    animation = Run(Exchange());
}

// The place shrinks away and comes back with other goods.
Routine VIPShopItem::Exchange()
{
    auto change = [this](float size, float seconds) {
        for (Group* part : {card, notLock}) Tweens::To(part->node, ::Scale, size, seconds);
    };
    auto fade = [this](float alpha) {
        for (Group* part : {card, notLock}) Tweens::To(part, Alpha, alpha, 0.15f);
    };
    co_await RealSeconds(0.1f * float(Index()));
    change(1.1f, 0.1f);
    co_await RealSeconds(0.1f);
    change(0.4f, 0.2f);
    fade(0);
    co_await RealSeconds(0.25f);
    Refresh();
    co_await RealSeconds(0.05f);
    change(1.1f, 0.2f);
    fade(1);
    co_await RealSeconds(0.2f);
    change(1, 0.1f);
    co_await RealSeconds(0.1f);
}

void VIPShopItem::PlayLockAnimation()
{
    StandStill();
    Refresh();
    animation = Run(Unlock());
}

// The lock swells and turns aside, and the button to buy the goods turns up.
Routine VIPShopItem::Unlock()
{
    auto* button = buyButton->node->GetOrAdd<Group>();
    shine->node->SetActive(false);
    notLock->node->SetActive(true);
    button->alpha = 0;
    button->node->SetScale({0, 1, 1});
    co_await RealSeconds(0.5f);
    Tweens::To(highLightImage, Alpha, 1, 0.1f);
    Tweens::To(notLock->node, ::Scale, 1.2f, 0.1f);
    co_await RealSeconds(0.1f);
    Tweens::To(notLock->node, ::Scale, 1, 0.1f);
    co_await RealSeconds(0.35f);
    Tweens::To(notLock->node, ::Scale.x, 1.05f, 0.05f);
    co_await RealSeconds(0.05f);
    Tweens::To(notLock->node, ::Scale.x, 0, 0.125f);
    Tweens::To(notLock, Alpha, 0, 0.075f);
    co_await RealSeconds(0.125f);
    notLock->node->SetActive(false);
    Tweens::To(button->node, ::Scale.x, 1.05f, 0.125f);
    Tweens::To(button, Alpha, 1, 0.075f);
    co_await RealSeconds(0.125f);
    Tweens::To(button->node, ::Scale.x, 1, 0.05f);
    co_await RealSeconds(0.05f);
    Refresh();  // shows the rays
}

// The VIP panel: the player's level and the way to the next one, the VIP shop, and a page about the privileges.
class VIPUICtrl : public UIBase {
public:
    void OnCreate() override;
    void OnShow() override;
    void Update() override;

private:
    void RefreshLevel();
    void RefreshShop(bool playRefreshAnimation);
    void RefreshAllMountChange(bool playAnimation);
    void ShowPlace(VIPShopItem& row, int32_t index);
    void RefreshVipShop();
    void PlayPromoteButtonAnimation();  // unfolds morePrerogativButton
    Routine Rest(float seconds);
    void HintAtExcellentRefresh();
    void Buy(const VIPShopItem& row);

    Node* FIELD(background);
    Button *FIELD(promoteButton), *FIELD(morePrerogativButton);
    Image* FIELD(vipImage);
    Label *FIELD(vipText), *FIELD(expText);
    VeliskSlider* FIELD(expSlider);

    ListView* FIELD(shopList);
    Node* FIELD(moreArrow);     // shown while the list goes on to the right
    bool isExchanging = false;  // the rows are being filled after a refresh

    Label* FIELD(refreshTimeText);
    // Lamps: one is lit for each refresh since the last that brought only excellent goods.
    std::vector<Image*> FIELD(allImageList);
    Button *FIELD(freeRefreshButton), *FIELD(usingDiamondRefreshButton);
    Label* FIELD(usingDiamondText);
    RoutineHandle rest;
    float playVipRefreshParticale = 0;  // seconds until sparks announce again that only excellent goods will come
    GemBar* FIELD(gemBar);

    VIPPrivilegePage* FIELD(privilegePage);
};
COMPONENT(VIPUICtrl)

constexpr int32_t newGoodsForFreeText = 28100004;
constexpr int32_t highestLevelText = 28100006;

constexpr int32_t placesInView = 5;

void VIPUICtrl::OnCreate()
{
    promoteButton->click.Add(this, [] { ShopWindow::Open(ShopTag::PaidGoodsShop); });
    gemBar->Event_OnClick.Add(this, [] { ShopWindow::Open(ShopTag::PaidGoodsShop); });
    morePrerogativButton->click.Add(this, [this] { privilegePage->Show(); });
    freeRefreshButton->click.Add(this, &VIPUICtrl::RefreshVipShop);
    usingDiamondRefreshButton->click.Add(this, &VIPUICtrl::RefreshVipShop);

    shopList->Event_OnCreateWrapContentItem.Add(this, [this](Node* node) {
        auto* row = node->Get<VIPShopItem>();
        row->Event_BuyButtonClick.Add(this, [this](VIPShopItem& clicked) { Buy(clicked); });
        row->Event_ShopItemButtonClick.Add(this, [](int32_t object) { MapObjectMsgUI::Open(object); });
    });
    shopList->Rows<VIPShopItem>([this](VIPShopItem& row, int32_t index) { ShowPlace(row, index); });

    VIPModel::Event_VIPRefresh().Add(this, [this](bool allGoodsAreNew) {
        RefreshShop(allGoodsAreNew);
        RefreshAllMountChange(allGoodsAreNew);
    });
    VIPModel::Event_LevelChange().Add(this, [this] {
        RefreshLevel();
        AnalyticsModel::UserDefineEvent(SelfEvent::VIP_SHOP_REFRESH_COUNT);  // a new level counts as a refresh, too
    });
    PlayerData::Event_VIPScoreChange().Add(this, [this](int32_t) { RefreshLevel(); });
    // Prices that the player cannot pay have another colour, so the shop is redrawn when his currencies change.
    for (Event<int32_t>* change :
         {&PlayerData::Event_DiamondChange(), &PlayerData::Event_GoldChange(), &PlayerData::Event_StoneChange()}) {
        change->Add(this, [this](int32_t) { RefreshShop(false); });
    }
    Event_BecameTopCauseByOtherUIClose.Add(this, [this] { RefreshShop(false); });
}

void VIPUICtrl::OnShow()
{
    UIBase::OnShow();
    // The shop is loaded at login. It is empty when that answer was lost.
    if (VIPModel::RefreshList().empty()) VIPModel::InitDataFromServer();
    background->GetOrAdd<Group>()->interactable = true;  // closing the panel may have ended Rest
    HideUIAnimation(privilegePage->node);
    gemBar->RefreshValueWithoutAnimation();
    RefreshLevel();
    shopList->MoveToTargetPosition(0);
    RefreshShop(false);
    RefreshAllMountChange(false);
    PlayPromoteButtonAnimation();
    AnalyticsModel::UserDefineEvent(SelfEvent::VIP_SHOP_OPEN_UI);
}

void VIPUICtrl::Update()
{
    int32_t left = VIPModel::CurrentTime();
    freeRefreshButton->node->SetActive(left < 1);
    usingDiamondRefreshButton->node->SetActive(left > 0);
    bool isAtEnd = shopList->ScrollView()->Position().x > 0.99f;
    moreArrow->SetActive(VIPModel::GetNextOpenLevelStoreField() > placesInView && !isAtEnd);
    refreshTimeText->SetText(left < 1 ? L10NMgr::GetText(newGoodsForFreeText) : SharedTexts::GetTimeStr(left));
    Anchored.x.set(*refreshTimeText->node, left < 1 ? -55.4f : -80.5f);
    HintAtExcellentRefresh();
}

void VIPUICtrl::PlayPromoteButtonAnimation()
{
    Node* button = morePrerogativButton->node;
    auto* group = button->GetOrAdd<Group>();
    group->alpha = 0;
    button->SetScale({1, 0, 1});
    Sequence()
        .Wait(0.3f)
        .Append(Tweens::To(button, Scale.y, 1.1f, 0.15f))
        .Join(Tweens::To(group, Alpha, 1, 0.15f))
        .Append(Tweens::To(button, Scale.y, 1, 0.05f));
}

void VIPUICtrl::RefreshLevel()
{
    int32_t level = PlayerData::VipLevel(), score = PlayerData::VipScore();
    vipImage->sprite = SharedLooks::GetVipSprite(level);
    vipText->SetText(Words::VipLevel, level);
    const VIPData* row = TableDataMgr::GetSingleVIPData(level);
    bool isLast = level >= VIPModel::MaxVipLevel() || !row || row->exp < 1;
    expSlider->SetValue(isLast ? 1 : float(score) / float(row->exp));
    expText->SetText(isLast ? L10NMgr::GetText(highestLevelText)
                            : Format("{0}/<color=#FFCA28FF>{1}</color>", score, row->exp));
}

// ---- the shop

void VIPUICtrl::RefreshShop(bool playRefreshAnimation)
{
    if (!UIMgr::IsOpen(Name())) return;
    isExchanging = playRefreshAnimation;
    shopList->RefreshWrapContent(VIPModel::GetNextOpenLevelStoreField(), true);
    isExchanging = false;
    if (playRefreshAnimation) rest = Run(Rest(0.1f * float(VIPModel::RefreshList().size()) + 0.7f));
    int32_t firstNew = VIPModel::LockAnimationStartIndexMount();
    // The player should see new places unlock. Behind another panel they stay new for the next time.
    const size_t places = VIPModel::RefreshList().size();
    bool areNew = size_t(firstNew) < places;
    // The list moves only as far as it must. The fifth place, for example, is already in view beside the first goods.
    if (areNew) shopList->MoveToTargetPosition(std::clamp(int32_t(places) - placesInView, 0, firstNew));
    if (UIMgr::CurrentUI() == this) {
        if (areNew) {
            constexpr float unlocking = 1.5f;
            rest = Run(Rest(unlocking));
            shopList->MoveToTargetPositionAnimated(0).Delay(unlocking);
        }
        VIPModel::SeeNewPlaces();
    }
    ComUtil::ShowPrice(DirectModificationDataID::Gem, VIPModel::RefreshNeedDiamond(), usingDiamondText,
                       PriceLook::VIPShop);
}

void VIPUICtrl::ShowPlace(VIPShopItem& row, int32_t index)
{
    const auto& places = VIPModel::RefreshList();
    VIPShopItem::Place place = size_t(index) < places.size() ? places[size_t(index)] : VIPShopItem::Place{};
    if (isExchanging) return row.PlayRefreshAnimation(place);
    row.SetData(place);
    if (place.data && index >= VIPModel::LockAnimationStartIndexMount()) row.PlayLockAnimation();
}

void VIPUICtrl::RefreshVipShop()
{
    if (VIPModel::RefreshList().empty() || VIPModel::IsShopAsked()) return;
    if (!VIPModel::RefreshVipData()) ShopWindow::Open(ShopTag::PaidGoodsShop);
}

// Buttons ignore taps while goods change or places unlock. The button for a refresh that costs gems, for example,
// appears under the finger that has tapped the free one.
Routine VIPUICtrl::Rest(float seconds)
{
    rest.Stop();
    auto* buttons = background->GetOrAdd<Group>();
    buttons->interactable = false;
    co_await RealSeconds(seconds);
    buttons->interactable = true;
}

// Sparks fly off the button when the next refresh will bring only excellent goods.
void VIPUICtrl::HintAtExcellentRefresh()
{
    if (size_t(VIPModel::RefreshAllMount()) < allImageList.size() || UIMgr::CurrentUI() != this) return;
    playVipRefreshParticale -= Time::Delta();
    if (playVipRefreshParticale > 0) return;
    playVipRefreshParticale = 2;
    VFXMgr::PlayGetResourceVFX(freeRefreshButton->node->WorldPosition(), SortingLayerDef::UI_EFFECT);
}

void VIPUICtrl::Buy(const VIPShopItem& row)
{
    const RandomShopData* offer = row.Data().data;
    if (!offer || row.Data().isBuy) return;
    auto buy = [offer, index = row.Index()] {
        if (VIPModel::BuyVIPShopObject(index, *offer)) AnimMgr::PlayBoughtTip();
    };
    int32_t object = engine::text::ToInt(offer->index).value_or(0);
    MapObjectMsgUI::Offer({object, offer->basePrice, offer->currency, offer->number}, buy);
}

// The lamps light up one by one. After the last one, all go out again, the last one first.
void VIPUICtrl::RefreshAllMountChange(bool playAnimation)
{
    playVipRefreshParticale = 0;
    auto lit = size_t(VIPModel::RefreshAllMount());
    auto swell = [](Image* lamp, float delay, float seconds) {
        Sequence()
            .Wait(delay)
            .Append(Tweens::To(lamp->node, Scale, 1.1f, seconds))
            .Append(Tweens::To(lamp->node, Scale, 1, seconds));
    };
    for (size_t i = 0; i < allImageList.size(); i++) {
        Image* lamp = allImageList[i];
        Tweens::Kill(lamp);
        Tweens::Kill(lamp->node);
        lamp->node->SetScale(1);
        const bool isNew = playAnimation && i + 1 == lit, goesOut = playAnimation && lit == 0;
        Alpha.set(*lamp, (i < lit && !isNew) || goesOut ? 1 : 0);
        if (isNew) {
            Tweens::To(lamp, Alpha, 1, 0.3f);
            swell(lamp, 0, 0.15f);
        }
        if (goesOut) {
            const float delay = float(allImageList.size() - i) * 0.05f;
            Tweens::To(lamp, Alpha, 0, 0.15f).Delay(delay);
            swell(lamp, delay, 0.075f);
        }
    }
}
