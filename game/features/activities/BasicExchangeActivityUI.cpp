#include "game/features/activities/BasicExchangeActivityUI.h"

#include "game/features/activities/BasicExchangeActivityItem.h"
#include "game/purse/ComUtil.h"
#include "game/purse/CurrencyNotEnoughUI.h"
#include "game/ui/UIMgr.h"

FIELDS(BasicExchangeActivityUI, Component, veliskWrapContent)

void BasicExchangeActivityUI::Created()
{
    veliskWrapContent->Event_OnCreateWrapContentItem.Add(this, [this](Node* row) {
        row->Get<BasicExchangeActivityItem>()->Event_OnBasicExchangeButtonClick.Add(this,
                                                                                    &BasicExchangeActivityUI::Buy);
    });
    veliskWrapContent->Rows<BasicExchangeActivityItem>(
        [this](BasicExchangeActivityItem& row, int32_t index) { row.Show(offers[size_t(index)]); });
    // Prices that are too high have another colour, and the player may have got more of a currency in the closed panel.
    UIMgr::Event_UIHide().Add(this,
                              [this](UIBase*) { veliskWrapContent->RefreshWrapContent(int32_t(offers.size()), true); });
}

void BasicExchangeActivityUI::Init(ActivityTaskUIModel::Activity activity)
{
    currentChoiceData = std::move(activity);
    offers = ExchangeActivityUIModel::Offers(*currentChoiceData);
    veliskWrapContent->RefreshWrapContent(int32_t(offers.size()), true);
}

void BasicExchangeActivityUI::Buy(const BasicExchangeActivityItem& row)
{
    if (ExchangeActivityUIModel::IsExistActivity(currentChoiceData->Id(), row.Index())) return;
    const ActivityOffer offer = row.Offer();
    // Unlike IsAffordable, this lets the server decide about currencies that this device does not count.
    if (ComUtil::JugeDirectModificationListEnough({offer.price})) {
        ExchangeActivityUIModel::RequestBuyItem(currentChoiceData->Id(), row.Index(), offer);
    } else {
        CurrencyNotEnoughUI::Open(offer.price.rewardID);
    }
}
