#pragma once
#include "engine/Names.h"
#include "game/features/alliance/LeagueShopModel.h"

class CommonItemFrame;

// An item in the list of the alliance's shop.
class LeagueShopItem : public engine::VeliskWrapContentItem {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    using Place = LeagueShopModel::LeagueShopItemData;
    const Place& Data() const { return data; }
    void SetData(const Place& place);

    Event<LeagueShopItem&> Event_BuyShopButtonClick;

private:
    CommonItemFrame* frame = nullptr;
    Image *goodsIcon = nullptr, *priceIcon = nullptr;
    Label *countText = nullptr, *leftText = nullptr, *priceText = nullptr;
    Button* buyButton = nullptr;
    Node* soldout = nullptr;
    Place data;
};
