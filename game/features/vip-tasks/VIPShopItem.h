#pragma once
#include "engine/Names.h"
#include "game/features/vip-tasks/VIPModel.h"

class CommonItemFrame;

// A place in the VIP shop: something for sale, something sold, or a lock with the level that opens it.
class VIPShopItem : public engine::VeliskWrapContentItem {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    using Place = VIPModel::VipShopItemData;  // without a row: not open yet
    const Place& Data() const { return data; }
    void SetData(const Place& place);
    void PlayRefreshAnimation(const Place& next);  // one place after the other
    void PlayLockAnimation();                      // it has just been opened

    Event<VIPShopItem&> Event_BuyButtonClick;
    Event<int32_t> Event_ShopItemButtonClick;  // the object

private:
    void Refresh();
    void StandStill();
    Routine Exchange();
    Routine Unlock();

    Group* card = nullptr;
    CommonItemFrame* frame = nullptr;
    Button *iconButton = nullptr, *buyButton = nullptr;
    Image *iconImage = nullptr, *shine = nullptr;
    Label *iconMount = nullptr, *desText = nullptr, *levelText = nullptr;
    Label *needDiamondMountText = nullptr, *needDiamondMountOldText = nullptr;
    Node* sellOut = nullptr;
    Group* notLock = nullptr;
    Label* notLockDesText = nullptr;

    Place data;
    RoutineHandle animation;
};
