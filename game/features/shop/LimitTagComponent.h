#pragma once
#include <vector>

#include "engine/Names.h"

class LimitShopData;
class LimitShopItem;

// The page with the goods of the day.
class LimitTagComponent : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    void RefreshContent();

private:
    void BuyItem(const LimitShopItem& card);
    void PlaySoldOutAnim(int32_t position);

    std::vector<LimitShopItem*> items;  // by their places
};
