#pragma once
#include "engine/Names.h"
#include "game/features/activities/ExchangeActivityUIModel.h"

class CommonItemFrame;

// An offer in the market. A tap opens a description of the goods, in which they can be bought.
class MarketActivityItem : public engine::VeliskWrapContentItem {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    void Show(const ActivityOffer& offer);
    const ActivityOffer& Offer() const { return offer; }

    Event<const MarketActivityItem&> Event_BuyMarketButtonClick;

private:
    Button* buyButton = nullptr;
    CommonItemFrame* marketAvatarBox = nullptr;
    Image *itemIconImage = nullptr, *costImage = nullptr, *costOriginalPriceImage = nullptr;
    Label *itemCountText = nullptr, *costText = nullptr, *costOriginalPriceText = nullptr, *remainText = nullptr;
    Node *originalPriceGroup = nullptr, *remain = nullptr, *soldOutImage = nullptr;

    ActivityOffer offer;
};
