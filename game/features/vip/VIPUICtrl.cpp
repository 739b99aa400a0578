#include "game/features/vip/VIPUICtrl.h"

#include "engine/core/Text.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/core/PlayerData.h"
#include "game/core/SharedTexts.h"
#include "game/features/vip/VIPModel.h"
#include "game/features/vip/VIPPrivilegePage.h"
#include "game/features/vip/VIPShopItem.h"
#include "game/map/widgets/MapObjectMsgUI.h"
#include "game/presentation/AnimMgr.h"
#include "game/presentation/VFXMgr.h"
#include "game/purse/ComUtil.h"
#include "game/purse/GemBar.h"
#include "game/purse/ShopWindow.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/PlayerRows.h"
#include "game/tables/ShopRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/LayerDef.h"
#include "game/ui/SharedLooks.h"
#include "game/ui/UIAnimation.h"
#include "game/ui/UIMgr.h"

FIELDS(VIPUICtrl, UIBase, background, promoteButton, morePrerogativButton, vipImage, vipText, expText, expSlider,
       shopList, moreArrow, refreshTimeText, allImageList, freeRefreshButton, usingDiamondRefreshButton,
       usingDiamondText, gemBar, privilegePage)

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
