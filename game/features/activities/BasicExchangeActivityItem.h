#pragma once
#include "engine/Names.h"
#include "game/features/activities/ExchangeActivityUIModel.h"

class ActivityNormolRewardItem;

// An exchange that an activity offers: its price, its goods, how often the player has made it, and how often he may.
class BasicExchangeActivityItem : public engine::VeliskWrapContentItem {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    void Show(const ActivityOffer& offer);
    const ActivityOffer& Offer() const { return offer; }

    Event<const BasicExchangeActivityItem&> Event_OnBasicExchangeButtonClick;

private:
    Button* buyButton = nullptr;
    Label *purchasedText = nullptr, *originalPriceText = nullptr, *costText = nullptr;
    Image *iconImage = nullptr, *originalIconImage = nullptr;
    std::vector<ActivityNormolRewardItem*> allItemPredfList;

    ActivityOffer offer;
};
