#pragma once
#include <vector>

#include "engine/Names.h"
#include "game/features/shop/LimitShopData.h"

class CommonItemFrame;

// A card of the limited shop. The last card is a gift. Its cover has a lamp for each of the other cards that is sold
// out; the player can open it when all of them are.
class LimitShopItem : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    const LimitShopData& ShopData() const { return shopData; }
    void SetShopData(const LimitShopData& goods);

    Event<const LimitShopItem&> Event_BuyItem;
    Label* priceText = nullptr;
    bool playAnim = false;  // a place has just sold out: the next redraw is animated

private:
    void RefreshUI();
    void RefreshLamps();
    void OnClickItem();

    Node* offer = nullptr;  // switched off under the cover, or it would shine through while the shop fades in
    CommonItemFrame* frame = nullptr;
    Image* itemImage = nullptr;
    Label *itemText = nullptr, *desText = nullptr;
    Button* buyBtn = nullptr;
    Node* tagObject = nullptr;
    Label* tagText = nullptr;  // how many are left
    Node* soldoutPanel = nullptr;
    Button* lockedObj = nullptr;
    Label* lockeDes = nullptr;
    Node* gift = nullptr;
    std::vector<Image*> unlockTag;

    LimitShopData shopData;
};
