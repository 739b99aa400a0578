#pragma once
#include <functional>

#include "game/features/activities/ActivityKind.h"

struct ActivityTaskData;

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
