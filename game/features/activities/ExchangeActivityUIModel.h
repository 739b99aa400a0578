#pragma once
#include <functional>
#include <vector>

#include "game/core/CommonRewardData.h"

struct ActivityTaskData;

// One of the things that an activity sells for a currency.
struct ActivityOffer {
    CommonRewardData price;
    int32_t originalPrice = 0;  // of before
    std::vector<CommonRewardData> goods;
    int64_t bought = 0, total = 0;  // how often this player has and may; a total of -1: without end

    int64_t Left() const { return total - bought; }
    bool IsSoldOut() const { return total != -1 && Left() <= 0; }
    bool IsAffordable() const;
    bool IsCheaper() const { return originalPrice > price.rewardCount; }  // than before
};

// Buys what activities sell for the player's own currencies: in the market, in exchanges, and for a new level. The
// server decides, and until it has answered the same offer cannot be bought again.
class ExchangeActivityUIModel {
public:
    static std::vector<ActivityOffer> Offers(const ActivityTaskData& activity);

    // By the offer's place among them. False when nothing was asked, also when another offer has taken that place since
    // the player looked. What was bought is shown as a present, unless somebody else wants to tell of it.
    using Callback = std::function<void()>;
    static bool RequestBuyItem(int32_t activityID, int32_t index, const ActivityOffer& shown, Callback bought = {});
    static bool IsExistActivity(int32_t activityID, int32_t index);  // the answer is still due
};
