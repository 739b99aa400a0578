#include "game/features/shop/ShopUICtrl.h"

#include "engine/assets/Record.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/core/Debug.h"
#include "game/core/GlobalVariable.h"
#include "game/core/TimerMgr.h"
#include "game/core/TimeUtil.h"
#include "game/features/activities/ActivityTaskUIModel.h"
#include "game/features/shop/ActivityTagComponent.h"
#include "game/features/shop/LimitTagComponent.h"
#include "game/features/shop/PayTagComponent.h"
#include "game/features/shop/ShopTagComponent.h"
#include "game/features/shop/ShopUIModel.h"
#include "game/presentation/AnimMgr.h"
#include "game/presentation/PageTab.h"
#include "game/purse/ComUtil.h"
#include "game/purse/CurrencyNotEnoughUI.h"
#include "game/tables/L10NMgr.h"

COMPONENT(ShopUICtrl)

ENUM_NAMES(ShopTag, LimitShop, LevelShop, EggShop, CommonShop, PaidGoodsShop, FestivalShop, ActivityShop)

struct ShopUICtrl::Page {
    PageTab* ShopUICtrl::* tab;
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

constexpr int32_t timeLeftText = 28700022;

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

void ShopUICtrl::Sell(const MapObjectMsgUI::Article& article, const Component& tag, const Buy& buy)
{
    if (article.currency == DirectModificationDataID::Gem) {
        return MapObjectMsgUI::Offer(article, [buy] { buy(AnimMgr::PlayBoughtTip); });
    }
    bool isAffordable = article.price < 1 || ComUtil::JugeDirectModificationEnough(article.currency, article.price);
    if (!isAffordable) return CurrencyNotEnoughUI::Open(article.currency);
    buy([article, place = tag.node->WorldPosition()] {
        AnimMgr::PlayBoughtTip();
        AnimMgr::PlayCurrencyDecreaseAnimation(article.currency, place, article.price);
    });
}

void ShopUICtrl::OnCreate()
{
    for (const Page& page : Pages()) {
        (this->*page.tab)->chosen.Add(this, [this, &page] { OnTabClick(page); });
    }
    AnimMgr::PlayRefreshIconAnimation(hourglass);
    ShopUIModel::Event_RefreshRedPoint().Add(this, &ShopUICtrl::RefreshRedPoint);
}

void ShopUICtrl::OnShow()
{
    UIBase::OnShow();
    RefreshUI();
    RefreshRedPoint();
}

void ShopUICtrl::Update()
{
    const bool isLimit = currentTag == ShopTag::LimitShop;
    ActivityTaskUIModel::Activity market =
        currentTag == ShopTag::ActivityShop ? ActivityTaskUIModel::MarketActivityData() : nullptr;
    hourglass->SetActive(isLimit || market);
    std::string timeToNewGoods = ShopUIModel::GetLimitShopTime();  // also replaces goods whose day is over
    limitTimeText->SetText(isLimit ? timeToNewGoods : "");
    activityShopCountdown->SetText(market ? TimeUtil::ConvertSecondsToDateTimeString(market->SecondsLeft()) : "");
    activityRefreshTime->SetText("");
    if (!market || !TimerMgr::IsTimerOpen(market->activtyMarketLifeTimer)) return;
    int32_t timeToRestock = TimerMgr::GetRemainTimeToInt(market->activtyMarketLifeTimer);
    if (timeToRestock >= market->SecondsLeft()) return;  // the market ends first
    activityRefreshTime->SetText(Format("{0}<color=#914477FF><size=26>{1}</size></color>",
                                        L10NMgr::GetText(timeLeftText),
                                        TimeUtil::ConvertSecondsToDateTimeString(timeToRestock)));
}

void ShopUICtrl::OnTabClick(const Page& page)
{
    ShopTag tag = PageHere(page.tag);
    if (tag == currentTag) return;
    if (page.reported && page.tag == tag) AnalyticsModel::UserDefineEvent(*page.reported);
    currentTag = tag;
    RefreshUI();
}

void ShopUICtrl::RefrshUI(ShopTag tag, int32_t missing)
{
    // Links from outside the game may contain any number.
    if (EnumNamesOf(tag).Find(int64_t(tag))) currentTag = tag;
    RefreshUI(missing);
}

void ShopUICtrl::RefreshUI(int32_t missing)
{
    bool belongsHere = OnIsland() || currentTag == ShopTag::PaidGoodsShop ||
                       (currentTag == ShopTag::LevelShop && InChapter()) ||
                       (currentTag == ShopTag::FestivalShop && InFestival());
    if (!belongsHere) {
        const char* place = InChapter() ? "关卡" : InFestival() ? "活动" : "关卡选择";
        Debug::LogErrorFormat("错误：{0}界面调用了其他商店：{1}", place,
                              *EnumNamesOf(currentTag).Find(int64_t(currentTag)));
    }
    RefreshTabLocked();
    currentTag = PageHere(currentTag);
    if (!IsOpenHere(currentTag)) currentTag = ShopTag::PaidGoodsShop;
    for (const Page& page : Pages()) {
        PageTab* tab = this->*page.tab;
        bool isOpen = PageHere(page.tag) == currentTag;
        tab->SetSelected(isOpen);
        Alpha.set(*tab->icon, isOpen ? 1 : 0.3f);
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
    if (commonTagComponent->node->IsActive()) commonTagComponent->RefreshContent(currentTag, missing);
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
