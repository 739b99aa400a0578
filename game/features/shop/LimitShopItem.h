#pragma once
#include <vector>

#include "engine/Names.h"
#include "game/features/shop/LimitShopData.h"

class CommonItemFrame;

// One of the goods of the day. The free one is hidden under a cover until the others are sold out; its lamps count
// them.
class LimitShopItem : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    const LimitShopData& ShopData() const { return shopData; }
    void SetShopData(const LimitShopData& goods);

    Event<const LimitShopItem&> Event_BuyItem;
    Label* priceText = nullptr;
    bool playAnim = false;  // the next time it is drawn: something has just sold out

private:
    void RefreshUI();
    void RefreshLamps();
    void OnClickItem();

    Node* offer = nullptr;  // what would shine through the cover while the shop fades in
    CommonItemFrame* frame = nullptr;
    Image* itemImage = nullptr;
    Label *itemText = nullptr, *desText = nullptr;
    Button* buyBtn = nullptr;
    Node* tagObject = nullptr;
    Label* tagText = nullptr;  // how many are left
    Node* soldoutPanel = nullptr;
    Button* lockedObj = nullptr;
    Label *lockeText = nullptr, *lockeDes = nullptr;
    Node* gift = nullptr;
    std::vector<Image*> unlockTag;

    LimitShopData shopData;
};
