#pragma once
#include <vector>

#include "engine/Names.h"

class LimitShopData;
class LimitShopItem;

// The shop's page with the limited shop, whose goods change every day.
class LimitTagComponent : public Component {
public:
    void Created() override;

    void RefreshContent();
    void ShowEnsureUI(const LimitShopData& goods);  // asks whether to buy them, in MapObjectMsgUI

private:
    void BuyItem(const LimitShopItem& card);
    void PlaySoldOutAnim(int32_t position);

    std::vector<LimitShopItem*> FIELD(items);  // by place
};
