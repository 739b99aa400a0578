#pragma once
#include "game/ui/UIBase.h"

// The pages of the shop. Links into the game use the same numbers.
enum class ShopTag { LimitShop, LevelShop, EggShop, CommonShop, PaidGoodsShop, FestivalShop, ActivityShop };

// The shop as the way to more gems and gold, for everybody who has to send the player there. What it sells is the work
// of ShopUICtrl.
class ShopWindow : public UIBase {
public:
    static void Open(ShopTag tag);

    virtual void RefrshUI(ShopTag tag) = 0;  // shows the page
};
