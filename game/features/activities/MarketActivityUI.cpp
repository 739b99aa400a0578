#include "game/features/activities/MarketActivityUI.h"

#include "game/core/SharedTexts.h"
#include "game/core/TimerMgr.h"
#include "game/features/activities/MarketActivityItem.h"
#include "game/map/widgets/MapObjectMsgUI.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

FIELDS(MarketActivityUI, Component, returnButton, marketTitleText, timeText, veliskWrapContent)

void MarketActivityUI::Created()
{
    returnButton->click.Add(this, [this] { Event_MarketActivityUIClose.Raise(); });
    veliskWrapContent->Event_OnCreateWrapContentItem.Add(this, [this](Node* row) {
        row->Get<MarketActivityItem>()->Event_BuyMarketButtonClick.Add(this, &MarketActivityUI::Buy);
    });
    veliskWrapContent->Rows<MarketActivityItem>(
        [this](MarketActivityItem& row, int32_t index) { row.Show(offers[size_t(index)]); });
    // Prices that are too high have another colour, and the player may have bought more of a currency in the shop.
    UIMgr::Event_UIHide().Add(this, [this](UIBase* panel) {
        if (panel->Name() == UIDef::ShopUI) veliskWrapContent->RefreshWrapContent(int32_t(offers.size()), true);
    });
}

void MarketActivityUI::InitMarketUI(ActivityTaskUIModel::Activity activity)
{
    data = std::move(activity);
    offers = ExchangeActivityUIModel::Offers(*data);
    // A dialog over the window may be about an offer that is gone, so it is closed.
    const UIBase* top = UIMgr::CurrentUI();
    bool isAboutOffer = top && (top->Name() == UIDef::MapObjectMsgUI || top->Name() == UIDef::CurrencyNotEnoughUI);
    if (isAboutOffer && UIMgr::IsOpen(UIDef::AllActivityUI)) UIMgr::BackwardToUI(UIDef::AllActivityUI);

    marketTitleText->SetText(ActivityTaskUIModel::GetString(*data).name);
    veliskWrapContent->RefreshWrapContent(int32_t(offers.size()), true);
}

void MarketActivityUI::Update()
{
    if (!data || !TimerMgr::IsTimerOpen(data->activtyMarketLifeTimer)) return;
    timeText->SetText(SharedTexts::GetShieldTimeStr(TimerMgr::GetRemainTimeToInt(data->activtyMarketLifeTimer)));
}

void MarketActivityUI::Buy(const MarketActivityItem& row)
{
    int32_t id = data->Id(), index = row.Index();
    if (ExchangeActivityUIModel::IsExistActivity(id, index)) return;
    const ActivityOffer offer = row.Offer();
    auto buy = [id, index, offer] { ExchangeActivityUIModel::RequestBuyItem(id, index, offer); };
    const CommonRewardData& item = offer.goods.front();
    MapObjectMsgUI::Offer({item.rewardID, offer.price.rewardCount, offer.price.rewardID, item.rewardCount}, buy);
}
