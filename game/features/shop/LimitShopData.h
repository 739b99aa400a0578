#pragma once
#include <algorithm>

#include "game/features/shop/CommonShopGameData.h"

// The goods in one of the limited shop's four places.
class LimitShopData {
public:
    int32_t id = 0;          // of its TimedShopData
    int32_t buildingID = 0;  // the map object on sale
    int32_t pos = 0;         // 1 to 4
    int32_t buyCount = 0;
    std::string dateTime;  // when these goods are replaced, in the device's time zone: "12/31/2026 23:59:59"
    ShopItemState state = ShopItemState::Locked;
    int32_t totalCount = 0;

    int32_t Price() const;
    int32_t CostIncrease() const;
    int32_t Currency() const;
    int32_t CurrentCount() const { return std::max(0, totalCount - buyCount); }

    // When these goods are replaced, in seconds since 1970; 0 when dateTime is no valid date.
    int64_t EndTime() const;
    void SetEndTime(int64_t seconds);
};
