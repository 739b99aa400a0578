#pragma once
#include "engine/Names.h"
#include "game/features/activities/ExchangeActivityUIModel.h"

class CommonItemFrame;

// One of the things in the market: a tap tells more about it, and there it can be bought.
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
