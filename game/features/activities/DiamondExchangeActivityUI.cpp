#include "game/features/activities/DiamondExchangeActivityUI.h"

#include "engine/ui/Layout.h"
#include "game/features/activities/ExchangeActivityUIModel.h"
#include "game/purse/ActivityNormolRewardItem.h"
#include "game/purse/ComUtil.h"
#include "game/purse/CurrencyNotEnoughUI.h"
#include "game/tables/Words.h"
#include "game/ui/SharedLooks.h"
#include "game/ui/UIMgr.h"

COMPONENT(DiamondExchangeActivityUI)

void DiamondExchangeActivityUI::Created()
{
    diamondBuyButton->click.Add(this, &DiamondExchangeActivityUI::Buy);
    // A price that is too high has another colour, and the player may have got more of its currency in the closed
    // panel.
    UIMgr::Event_UIHide().Add(this, [this](UIBase*) {
        if (currentChoiceData) RefreshPrice();
    });
}

void DiamondExchangeActivityUI::Init(ActivityTaskUIModel::Activity activity)
{
    currentChoiceData = std::move(activity);
    offer = ExchangeActivityUIModel::Offers(*currentChoiceData).at(0);
    constexpr int32_t gemExchange = 28700031;
    activityTitleText->SetText(currentChoiceData->isPersonalityActivity ? Words::GiftForYou : gemExchange);
    activityDesText->SetText(ActivityTaskUIModel::GetString(*currentChoiceData).description);
    for (Image* icon : {costTitleImage, costImage}) icon->sprite = ComUtil::GetSprite(offer.price.rewardID);
    exchangeCostTitleText->SetText(Format("{0}", offer.originalPrice));
    diamondBuyButtonText->SetText(Format("{0}", offer.price.rewardCount));
    rechargeProgressText->SetText(Format("{0}/{1}", offer.bought, offer.total));
    ActivityNormolRewardItem::ShowAll(allItemPredfList, offer.goods);
    layOutGrop->spacing = {offer.goods.size() < allItemPredfList.size() ? 18.5f : 9, 0};
    RefreshPrice();
    diamondBuyButton->Rest();  // the player may be about to buy the offer that stood there
}

void DiamondExchangeActivityUI::RefreshPrice()
{
    PriceLook::Exchange.Show(*diamondBuyButtonText, offer.IsAffordable());
    diamondBuyButton->interactable = !offer.IsSoldOut();
    SharedLooks::ChangeALLTextMaterial(diamondBuyButton->node, offer.IsSoldOut());
}

void DiamondExchangeActivityUI::Buy()
{
    if (ExchangeActivityUIModel::IsExistActivity(currentChoiceData->Id(), 0)) return;
    if (offer.IsAffordable()) {
        ExchangeActivityUIModel::RequestBuyItem(currentChoiceData->Id(), 0, offer);
    } else {
        CurrencyNotEnoughUI::Open(offer.price.rewardID);
    }
}
