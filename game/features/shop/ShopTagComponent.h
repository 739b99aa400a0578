#pragma once
#include "engine/Names.h"
#include "game/features/shop/ShopUIModel.h"

class CommonShopItem;
enum class ShopTag;

// The shop's page for the goods that it always has: eggs, buildings and chests, or what a chapter or festival sells.
class ShopTagComponent : public Component {
public:
    void Created() override;

    // Scrolls to the goods that give the currency `missing`, or else to the first new ones. Without either, a page that
    // follows another one begins at its first row.
    void RefreshContent(ShopTag tag, int32_t missing);

private:
    void Refill();
    void Response_BuyShopItem(const CommonShopItem& row);

    ListView* FIELD(scrollComponent);
    ShopUIModel::List shopList;
    ShopTag currentTag{};
};
