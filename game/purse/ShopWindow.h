#pragma once
#include "game/ui/UIBase.h"

// The pages of the shop. Links into the game use the same numbers.
enum class ShopTag { LimitShop, LevelShop, EggShop, CommonShop, PaidGoodsShop, FestivalShop, ActivityShop };

// The shop's window, for everybody who opens it: ShopWindow::Open(ShopTag::EggShop). ShopUICtrl says what it shows.
class ShopWindow : public UIBase {
public:
    // `missing` is a currency of which the player has too little: the page shows the goods that give it.
    static void Open(ShopTag tag, int32_t missing = 0);

    virtual void RefrshUI(ShopTag tag, int32_t missing) = 0;  // shows the page
};
