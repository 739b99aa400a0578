#pragma once
#include "engine/Names.h"
#include "game/features/shop/ShopUIModel.h"

class CommonShopItem;
enum class ShopTag;

// The page of what the shop always has: eggs, buildings and chests, or what a chapter sells.
class ShopTagComponent : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    void RefreshContent(ShopTag tag);  // and brings into view what is new

private:
    void Refill();
    void BuyShopItem(const CommonShopItem& row);

    ListView* scrollComponent = nullptr;
    ShopUIModel::List shopList;
    ShopTag currentTag{};
};
