#pragma once
#include "engine/Names.h"
#include "game/features/shop/ShopUIModel.h"

class CommonItemFrame;
class ShopUnlockAnim;

// A row of the shop: goods with their price. New goods have a lock; a tap on it turns the row over and shows what they
// are. Goods that are not available yet show how many task stars they need.
class CommonShopItem : public engine::VeliskWrapContentItem {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    const ShopUIModel::Offer& Data() const { return data; }
    void SetData(ShopUIModel::Offer offer);

    Event<const CommonShopItem&> Event_OnBuyButtonClick;

    Label* itemPrice = nullptr;

private:
    void RefreshUI();
    void OnUnlockButtonClick();
    Routine TurnOver();
    Routine RattleLock();

    Node* card = nullptr;
    CommonItemFrame* frame = nullptr;
    Image* itemIcon = nullptr;
    Label *nameText = nullptr, *itemDes = nullptr;
    Button *buyButton = nullptr, *unlockButton = nullptr;
    ShopUnlockAnim* lockIcon = nullptr;
    Label* clickText = nullptr;
    Node *canClickContent = nullptr, *lockedContent = nullptr;
    Label *canclickProgress = nullptr, *lockedProgress = nullptr;

    ShopUIModel::Offer data;
    RoutineHandle rattling, turning;
};
