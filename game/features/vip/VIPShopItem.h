#pragma once
#include "engine/Names.h"
#include "game/features/vip/VIPModel.h"

class CommonItemFrame;

// A place in the VIP shop: goods for sale, goods that are sold out, or a lock with the VIP level that opens it.
class VIPShopItem : public engine::VeliskWrapContentItem {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    using Place = VIPModel::VipShopItemData;  // its data is null for a locked place
    const Place& Data() const { return data; }
    void SetData(const Place& place);
    void PlayRefreshAnimation(const Place& next);  // each item starts 0.1 s after the one before it
    void PlayLockAnimation();                      // for a place that has just been unlocked

    Event<VIPShopItem&> Event_BuyButtonClick;
    Event<int32_t> Event_ShopItemButtonClick;  // id of the map object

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
    Group* notLock = nullptr;  // despite its name the lock on a locked place
    Label* notLockDesText = nullptr;
    Image* highLightImage = nullptr;

    Place data;
    RoutineHandle animation;
};
