#pragma once
#include "engine/Names.h"
#include "game/features/activities/ExchangeActivityUIModel.h"

// A card on the shop's market page: one offer with its price.
class ActivityShopItem : public engine::VeliskWrapContentItem {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    void Show(const ActivityOffer& offer);
    const ActivityOffer& Offer() const { return offer; }

    Event<const ActivityShopItem&> Event_OnActivityShopItemClick;
    Image* currentCurrency = nullptr;

private:
    Button* itemButton = nullptr;
    Image *itemIcon = nullptr, *originalCurrency = nullptr;
    Label *itemCount = nullptr, *itemName = nullptr, *itemDes = nullptr, *currentPrice = nullptr,
          *originalPrice = nullptr, *labelDes = nullptr;
    Node *before = nullptr, *nameBG = nullptr, *labelContent = nullptr;  // nameBG is for offers of unlimited stock
    Node *normalContent = nullptr, *soldOutContent = nullptr;

    ActivityOffer offer;
};
