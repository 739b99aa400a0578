#include "game/features/shop/ShopUICtrl.h"

#include "game/analytics/AnalyticsModel.h"
#include "game/core/Debug.h"
#include "game/core/GlobalVariable.h"
#include "game/core/SharedTexts.h"
#include "game/core/TimerMgr.h"
#include "game/features/activities/ActivityTaskUIModel.h"
#include "game/features/shop/ActivityTagComponent.h"
#include "game/features/shop/CurrencyNotEnoughUI.h"
#include "game/features/shop/ItemInfoUI.h"
#include "game/features/shop/LimitTagComponent.h"
#include "game/features/shop/PayTagComponent.h"
#include "game/features/shop/ShopTagComponent.h"
#include "game/features/shop/ShopUIModel.h"
#include "game/map/entities/MapObject.h"
#include "game/map/input/CameraGestureMgr.h"
#include "game/map/MapMgr.h"
#include "game/presentation/AnimMgr.h"
#include "game/presentation/PageTab.h"
#include "game/presentation/VFXMgr.h"
#include "game/purse/ComUtil.h"
#include "game/purse/GemBar.h"
#include "game/purse/PlayerModel.h"
#include "game/tables/L10NMgr.h"
#include "game/ui/UIAnimation.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

FIELDS(ShopUICtrl, UIBase, background, back, closeButton, limitTab, eggTab, activityTab, buildTab, purchaseTab,
       limitTagComponent, commonTagComponent, activityTagComponent, payTagComponent, hourglass, limitTimeText, goldBar,
       stoneBar, gemBar)

struct ShopUICtrl::Page {
    PageTab* ShopUICtrl::*tab;
    ShopTag tag;
    std::optional<SelfEvent> reported = {};
};

const std::vector<ShopUICtrl::Page>& ShopUICtrl::Pages()
{
    static const std::vector<Page> pages = {
        {&ShopUICtrl::limitTab, ShopTag::LimitShop, SelfEvent::SHOP_TAP_LIMIT},
        {&ShopUICtrl::eggTab, ShopTag::EggShop, SelfEvent::SHOP_TAP_EGG},
        {&ShopUICtrl::activityTab, ShopTag::ActivityShop},
        {&ShopUICtrl::buildTab, ShopTag::CommonShop, SelfEvent::SHOP_TAP_CHEST},
        {&ShopUICtrl::purchaseTab, ShopTag::PaidGoodsShop, SelfEvent::SHOP_TAP_PURCHASE},
    };
    return pages;
}

namespace {

constexpr int32_t newGoodsInText = 24700015;

// Buildings are sold on the island only. In a chapter or festival, the same tab leads to the goods of that place.
ShopTag PageHere(ShopTag tag)
{
    if (tag != ShopTag::CommonShop && tag != ShopTag::LevelShop && tag != ShopTag::FestivalShop) return tag;
    return InChapter() ? ShopTag::LevelShop : InFestival() ? ShopTag::FestivalShop : ShopTag::CommonShop;
}

bool IsOpenHere(ShopTag tag)
{
    if (OnIsland() || tag == ShopTag::PaidGoodsShop) return true;
    if (tag == ShopTag::FestivalShop) return !ShopUIModel::GetCurrntFestivalLevelShop().empty();
    return tag == ShopTag::LevelShop && !ShopUIModel::GetCurrentLevelShop().empty();
}

}  // namespace

void ShopUICtrl::Open(ShopTag tag)
{
    if (auto* shop = UIMgr::ShowUI<ShopUICtrl>(UIDef::ShopUI)) shop->RefrshUI(tag);
}

void ShopUICtrl::Sell(const MapObjectMsgUI::Article& article, const Component& tag, const Buy& buy)
{
    auto sold = [article, place = tag.node->WorldPosition()] {
        AnimMgr::PlayBoughtTip();
        if (article.price > 0) AnimMgr::PlayCurrencyDecreaseAnimation(article.currency, place, article.price);
    };
    if (article.price > 0 && article.currency == DirectModificationDataID::Gem) {
        return MapObjectMsgUI::Offer(article, [buy, sold] { buy(sold); });
    }
    bool isAffordable = article.price < 1 || ComUtil::JugeDirectModificationEnough(article.currency, article.price);
    isAffordable ? buy(sold) : CurrencyNotEnoughUI::Open(article.currency);
}

void ShopUICtrl::OnCreate()
{
    closeButton->click.Add(this, [this] { HideWith(background); });
    for (const Page& page : Pages()) {
        (this->*page.tab)->chosen.Add(this, [this, &page] { OnTabClick(page); });
    }
    goldBar->Event_OnClick.Add(this, [] { ItemInfoUI::Open(PlayerDataType::CurrentGold); });
    stoneBar->Event_OnClick.Add(this, [] { ItemInfoUI::Open(PlayerDataType::CurrentStone); });
    gemBar->Event_OnClick.Add(this, [this] { RefrshUI(ShopTag::PaidGoodsShop); });
    AnimMgr::PlayRefreshIconAnimation(hourglass);
    ShopUIModel::Event_RefreshRedPoint().Add(this, &ShopUICtrl::RefreshRedPoint);
    ShopUIModel::Event_GoodsDelivered().Add(this, [this](MapObject* object) {
        if (UIMgr::IsOpen(Name())) delivered.push_back(object);
    });
}

void ShopUICtrl::OnShow()
{
    UIBase::OnShow();
    PlayUIAnimation(background, UIAnimationEnum::Appear);
    goldBar->RefreshValueWithoutAnimation();
    stoneBar->RefreshValueWithoutAnimation();
    gemBar->RefreshValueWithoutAnimation();
    RefreshUI();
    RefreshRedPoint();
}

void ShopUICtrl::OnHide()
{
    UIBase::OnHide();
    FlyToIsland();
}

void ShopUICtrl::Update()
{
    ActivityTaskUIModel::Activity market =
        currentTag == ShopTag::ActivityShop ? ActivityTaskUIModel::MarketActivityData() : nullptr;
    std::string newOffers = ShopUIModel::GetLimitShopTime();  // also replaces goods whose day is over
    hourglass->SetActive(market || currentTag == ShopTag::LimitShop);
    limitTimeText->node->SetActive(hourglass->IsActive());
    if (market) {
        auto in = [](int32_t text, int32_t seconds) {
            return Format(L10NMgr::GetText(text), SharedTexts::GetMajorTimeStr(seconds));
        };
        int32_t left = market->SecondsLeft(), restocked = market->activtyMarketLifeTimer;
        int32_t full = TimerMgr::IsTimerOpen(restocked) ? TimerMgr::GetRemainTimeToInt(restocked) : left;
        limitTimeText->SetText(in(Words::OfferTimeLeft, left) + (full < left ? " · " + in(newGoodsInText, full) : ""));
    } else {
        limitTimeText->SetText(Format(L10NMgr::GetText(newGoodsInText), newOffers));
    }
}

void ShopUICtrl::OnTabClick(const Page& page)
{
    ShopTag tag = PageHere(page.tag);
    if (tag == currentTag) return;
    if (page.reported) AnalyticsModel::UserDefineEvent(*page.reported);
    RefrshUI(tag);
}

void ShopUICtrl::RefrshUI(ShopTag tag)
{
    if (!IsOpenHere(PageHere(tag))) Debug::LogErrorFormat("The shop has no page {0} here", int32_t(tag));
    // Links from outside the game may contain any number.
    if (tag >= ShopTag::LimitShop && tag <= ShopTag::ActivityShop) currentTag = tag;
    RefreshUI();
}

void ShopUICtrl::RefreshUI()
{
    RefreshTabLocked();
    currentTag = PageHere(currentTag);
    if (!IsOpenHere(currentTag)) currentTag = ShopTag::PaidGoodsShop;
    for (const Page& page : Pages()) {
        PageTab* tab = this->*page.tab;
        bool isOpen = PageHere(page.tag) == currentTag;
        tab->Show(isOpen);
        tab->node->SetFirst();
        if (isOpen) tab->node->SetSiblingIndex(back->SiblingIndex());
    }
    bool isLimit = currentTag == ShopTag::LimitShop, isMarket = currentTag == ShopTag::ActivityShop,
         isPaid = currentTag == ShopTag::PaidGoodsShop;
    limitTagComponent->node->SetActive(isLimit);
    activityTagComponent->node->SetActive(isMarket);
    payTagComponent->node->SetActive(isPaid);
    commonTagComponent->node->SetActive(!isLimit && !isMarket && !isPaid);
    if (isLimit) limitTagComponent->RefreshContent();
    if (isMarket) activityTagComponent->RefreshContent();
    payTagComponent->RefreshContent();
    if (commonTagComponent->node->IsActive()) commonTagComponent->RefreshContent(currentTag);
}

void ShopUICtrl::RefreshTabLocked()
{
    for (const Page& page : Pages()) (this->*page.tab)->SetLocked(!IsOpenHere(PageHere(page.tag)));
}

void ShopUICtrl::RefreshRedPoint()
{
    eggTab->redPoint->SetActive(OnIsland() && ShopUIModel::GetEggShopCanClickCount() > 0);
    buildTab->redPoint->SetActive(OnIsland() && ShopUIModel::GetBuildingShopCanClickCount() > 0);
}

// The bought goods fly to their cells one after the other, from the corner where the shop's button is.
void ShopUICtrl::FlyToIsland()
{
    constexpr float flight = 0.5f, apart = 0.12f;
    const CameraGestureMgr* camera = CameraGestureMgr::Instance();
    float delay = 0;
    for (const Ref<MapObject>& goods : std::exchange(delivered, {})) {
        if (!camera || !goods || !goods->IsGroundObject() || goods->CurrentStatus() != StatusName::Idle) continue;
        Vec3 corner = camera->CameraPosition() +
                      Vec3(camera->CameraOrthoHalfWidth() * 0.9f, camera->CameraOrthoHalfHeight() * -0.75f);
        // The place of the object's cell, not of the object, which may still be moving there.
        Vec3 place = MapMgr::GetWorldPosByPoint(goods->StaticPos());
        corner.z = place.z;
        AnimMgr::PlayMoveAnimation(*goods, corner, place, flight)
            .Ease(Ease::OutQuad)
            .Delay(delay)
            .OnComplete(goods.Get(), [goods] { VFXMgr::PlaySynthesisVFX(goods->node->WorldPosition()); });
        delay += apart;
    }
}
