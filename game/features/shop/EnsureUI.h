#pragma once
#include "game/features/shop/ShopUIModel.h"
#include "game/map/widgets/MapObjectMsgUI.h"

struct RandomShopData;

// A short question before a purchase, with the article's picture, description and price. MapObjectMsgUI tells more.
class EnsureUI : public UIBase {
public:
    static void Open(const ShopUIModel::Offer& goods);
    static void Open(const LimitShopData& goods);  // goods of the day
    // An offer of the VIP shop. The caller buys it when Event_BuyOver is raised.
    static EnsureUI* Open(const RandomShopData& offer);

    void OnCreate() override;

    Event<> Event_BuyOver;  // the player has confirmed; Open removes all earlier handlers

private:
    static EnsureUI* Ask(const MapObjectMsgUI::Article& article, std::function<bool()> buy);
    void Fill();
    void Ensure();

    Button* FIELD(ensureButton);
    Image* FIELD(item);
    Label *FIELD(descibe), *FIELD(price);
    Node *FIELD(bgLight1), *FIELD(bgLight2), *FIELD(bgLight3);

    MapObjectMsgUI::Article data;
    std::function<bool()> buy;  // empty for an offer of the VIP shop
};
